using System.Text.Json;

namespace LanternDrift.Server;

/// <summary>The saved players, one file each. Hands out copies: a change counts only once it is saved.</summary>
internal sealed class PlayerStore(string? folder, ServerLog log, Func<Tables> tables)
{
    private const int LockAttempts = 400;
    private const int MillisecondsBetweenAttempts = 5;

    // The files are named by the account id, which is all that a login needs.
    private const UnixFileMode OwnersFile = UnixFileMode.UserRead | UnixFileMode.UserWrite;
    private const UnixFileMode OwnersFolder = OwnersFile | UnixFileMode.UserExecute;

    private readonly Dictionary<ulong, byte[]> _saved = [];

    /// <summary>There are saves, of any account or damaged, and none has been played since the start.</summary>
    public bool HoldsOnlyUnplayedSaves => folder is not null && _saved.Count == 0 && Directory.EnumerateFiles(folder).Any(IsSave);

    /// <summary>Keeps other copies of the game off this player's files until it is disposed, or the process dies.</summary>
    /// <exception cref="Refusal">Another copy does not let go, or the folder cannot be written.</exception>
    public IDisposable? Lock(ulong accountId)
    {
        if (folder is null) return null;
        try
        {
            Directory.CreateDirectory(folder);
            HideFolder(folder);
            return OpenAlone(Path.Combine(folder, $"{accountId}.lock"));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            log.About(accountId).Error($"cannot lock the save: {failure.Message}");
            throw new Refusal(eErrCode_ObjOptAndSave);
        }
    }

    /// <summary>The player as another copy of the game has saved them since this one did; null if none has.</summary>
    public SavedPlayer? LoadIfChanged(ulong accountId) =>
        folder is null || IsOnDisk(accountId, _saved[accountId]) ? null : ReadFile(accountId, SavePath(accountId));

    /// <summary>The player as this copy of the game last saw them. Null for an account without a usable save.</summary>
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
        try
        {
            if (folder is not null && !IsOnDisk(player.AccountId, json)) WriteFile(player.AccountId, json);
            _saved[player.AccountId] = json;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            log.About(player.AccountId).Error($"cannot save: {failure.Message}");
            throw new Refusal(eErrCode_ObjOptAndSave);
        }
    }

    private static bool IsSave(string path) => Path.GetExtension(path) is not (".lock" or ".new");

    private static void HideFolder(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        try
        {
            File.SetUnixFileMode(folder, OwnersFolder);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // It is somebody else's, or on a disk that knows no modes. It can be saved into all the same.
        }
    }

    private static FileStream OpenPrivately(string path, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnersFile;
        return new FileStream(path, options);
    }

    private static FileStream OpenAlone(string path)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return OpenPrivately(path, FileMode.OpenOrCreate);
            }
            catch (IOException) when (attempt < LockAttempts)
            {
                Thread.Sleep(MillisecondsBetweenAttempts);
            }
        }
    }

    private static byte[] ReadBytes(string path) => HeldFile.Insist(() => File.ReadAllBytes(path));

    private bool IsOnDisk(ulong accountId, byte[] json)
    {
        try
        {
            return ReadBytes(SavePath(accountId)).AsSpan().SequenceEqual(json);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The reading or writing that follows tells what is wrong.
            return false;
        }
    }

    private string SavePath(ulong accountId) => Path.Combine(folder!, $"{accountId}.json");

    private string BackupPath(ulong accountId) => Path.Combine(folder!, $"{accountId}.previous.json");

    /// <summary>The new file is whole and on the disk before it takes the old one's name.</summary>
    private void WriteFile(ulong accountId, byte[] json)
    {
        var path = SavePath(accountId);
        var draft = path + ".new";
        using (var file = HeldFile.Insist(() => OpenPrivately(draft, FileMode.Create)))
        {
            file.Write(json);
            file.Flush(flushToDisk: true);
        }

        if (File.Exists(path)) HeldFile.Insist(() => File.Replace(draft, path, BackupPath(accountId)));
        else HeldFile.Insist(() => File.Move(draft, path));
    }

    private SavedPlayer? ReadFile(ulong accountId, string path)
    {
        try
        {
            return File.Exists(path) ? ReadOrSetAside(accountId, path) : null;
        }
        catch (UnfitSaveException unfit)
        {
            log.About(accountId).Error($"the save can't be played yet, and stays: {unfit.Message}");
            throw new Refusal(unfit.Code);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            log.About(accountId).Error($"cannot read the save: {failure.Message}");
            throw new Refusal(eErrCode_ObjOptAndSave);
        }
    }

    private SavedPlayer? ReadOrSetAside(ulong accountId, string path)
    {
        try
        {
            var player = ReadSound(accountId, path);
            if (SaveCheck.FindUnknownRow(player, tables()) is not { } unknown) return player;

            // If the save before can't be played either, the tables have changed, and others may still fit both.
            throw path == SavePath(accountId) && IsBackupPlayable(accountId)
                ? new JsonException(unknown)
                : new UnfitSaveException(eErrCode_Config, $"{unknown} It may come from other tables than these.");
        }
        catch (JsonException damage)
        {
            var aside = Enumerable.Range(1, int.MaxValue).Select(n => $"{path}.damaged-{n}").First(name => !File.Exists(name));
            HeldFile.Insist(() => File.Move(path, aside));
            log.About(accountId).Error($"a damaged save is kept as {Path.GetFileName(aside)}: {damage.Message}");
            return null;
        }
    }

    private bool IsBackupPlayable(ulong accountId)
    {
        try
        {
            return SaveCheck.FindUnknownRow(ReadSound(accountId, BackupPath(accountId)), tables()) is null;
        }
        catch (Exception failure) when (failure is JsonException or UnfitSaveException or IOException)
        {
            return false;
        }
    }

    /// <exception cref="JsonException">The save is damaged.</exception>
    private static SavedPlayer ReadSound(ulong accountId, string path)
    {
        var player = PlayerJson.ReadChecked(ReadBytes(path));
        if (player.AccountId != accountId) throw new JsonException("It is another account's.");
        if (SaveCheck.FindImpossible(player) is { } impossible) throw new JsonException(impossible);

        return player;
    }
}
