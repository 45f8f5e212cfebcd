using System.Text.Json;

namespace LanternDrift.Server;

/// <summary>The saved players, one file each. Hands out copies: a change counts only once it is saved.</summary>
internal sealed class PlayerStore(string? folder, ServerLog log)
{
    private readonly Dictionary<ulong, byte[]> _saved = [];

    /// <summary>Null for an account without a save that can be used.</summary>
    /// <exception cref="Refusal">There is a save, but it cannot be read now and must stay as it is.</exception>
    public SavedPlayer? Load(ulong accountId)
    {
        if (_saved.TryGetValue(accountId, out var json)) return PlayerJson.Read(json);
        if (folder is null) return null;

        var player = ReadFile(accountId, SavePath(accountId));
        if (player is not null)
        {
            _saved[accountId] = PlayerJson.Write(player);
        }
        else if ((player = ReadFile(accountId, BackupPath(accountId))) is not null)
        {
            log.About(accountId).Warn("going on from the save before the last");
            Save(player);
        }

        return player;
    }

    /// <exception cref="Refusal">The file cannot be written. The last save stands.</exception>
    public void Save(SavedPlayer player)
    {
        var json = PlayerJson.Write(player);
        if (_saved.TryGetValue(player.AccountId, out var last) && last.AsSpan().SequenceEqual(json)) return;

        try
        {
            if (folder is not null) WriteFile(player.AccountId, json);
            _saved[player.AccountId] = json;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            log.About(player.AccountId).Error($"cannot save: {failure.Message}");
            throw new Refusal(eErrCode_ObjOptAndSave);
        }
    }

    private string SavePath(ulong accountId) => Path.Combine(folder!, $"{accountId}.json");

    private string BackupPath(ulong accountId) => Path.Combine(folder!, $"{accountId}.previous.json");

    /// <summary>The new file is whole and on the disk before it takes the old one's name.</summary>
    private void WriteFile(ulong accountId, byte[] json)
    {
        Directory.CreateDirectory(folder!);
        var path = SavePath(accountId);
        var draft = path + ".new";
        using (var file = new FileStream(draft, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            file.Write(json);
            file.Flush(flushToDisk: true);
        }

        if (File.Exists(path)) File.Replace(draft, path, BackupPath(accountId));
        else File.Move(draft, path);
    }

    private SavedPlayer? ReadFile(ulong accountId, string path)
    {
        try
        {
            return File.Exists(path) ? ReadOrSetAside(accountId, path) : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or NotSupportedException)
        {
            log.About(accountId).Error($"cannot read the save: {failure.Message}");
            throw new Refusal(eErrCode_ObjOptAndSave);
        }
    }

    private SavedPlayer? ReadOrSetAside(ulong accountId, string path)
    {
        try
        {
            var player = PlayerJson.ReadChecked(File.ReadAllBytes(path));
            return player.AccountId == accountId ? player : throw new JsonException("It is another account's.");
        }
        catch (JsonException damage)
        {
            var aside = Enumerable.Range(1, int.MaxValue).Select(n => $"{path}.damaged-{n}").First(name => !File.Exists(name));
            File.Move(path, aside);
            log.About(accountId).Error($"a damaged save is kept as {Path.GetFileName(aside)}: {damage.Message}");
            return null;
        }
    }
}
