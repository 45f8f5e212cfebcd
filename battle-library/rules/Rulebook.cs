namespace GameCenterPlugin;

/// <summary>
/// Turns table rows into rules: plain numbers and references, so that a tick reads no table and no script. Each row is read
/// once, when it is first asked for. What is missing, unreadable or names itself is logged once and comes out as null.
/// </summary>
internal sealed class Rulebook(Tables tables, Action<string> warn)
{
    /// <summary>How long a chain of rows may be in which each names the next.</summary>
    private const int LongestChain = 200;

    private readonly Dictionary<Key, object?> _rules = [];
    private readonly HashSet<Key> _beingRead = [];
    private readonly HashSet<string> _warnings = [];

    public Tables Tables => tables;

    /// <summary>From level 1 to the last.</summary>
    public BattleLevelRule[] BattleLevels => field ??= [.. BattleLevelRule.ReadAll(this)];

    public BulletRule? Bullet(int id) => Rule<CDatasetBulletData, BulletRule>(id, default, row => new(row, this));

    public BuffRule? Buff(int id, ScriptValues values = default) =>
        Rule<CDatasetBuffData, BuffRule>(id, values, row => new(row, values, this));

    public BehaviorRule? Behavior(int id, ScriptValues values = default) =>
        Rule<CDatasetBehaviorData, BehaviorRule>(id, values, row => new(row, values, this));

    public SkillRule? Skill(int id) => Rule<CDatasetSkillData, SkillRule>(id, default, row => new(row, this));

    public CreatureRule? Creature(int id) =>
        Rule<CDatasetMobData, CreatureRule>(id, default, row => CreatureRule.Read(row, this));

    public TriggerRule? Trigger(int id) => Rule<CDatasetTriggerData, TriggerRule>(id, default, row => new(row, this));

    public WaveGroupRule? WaveGroup(int id) =>
        Rule<CDatasetStage_wave_groupData, WaveGroupRule>(id, default, row => WaveGroupRule.Read(row, this));

    /// <summary>A row that ought to be there.</summary>
    public T? Row<T>(int id) where T : unmanaged, IRecord
    {
        var row = tables.Find<T>(id);
        if (row is null) Warn($"The table {RecordType.Of<T>().TableName} has no row {id}");
        return row;
    }

    /// <summary>The commands of a script that <paramref name="read"/> can make something of.</summary>
    public T[] Script<T>(string script, ScriptValues values, Func<Command, T?> read) where T : class
    {
        List<T> steps = [];
        try
        {
            foreach (var text in ScriptCommand.Parse(script))
            {
                if (ScriptVocabulary.Knows(text) && read(Command.Of(text, values)) is { } step) steps.Add(step);
                else Warn($"The command \"{text}\" was skipped");
            }
        }
        catch (FormatException unreadable)
        {
            Warn($"The script \"{script}\" breaks off: {unreadable.Message}");
        }

        return [.. steps];
    }

    public void Warn(string text)
    {
        const int MostRemembered = 1000;
        if (_warnings.Count == MostRemembered) _warnings.Clear();
        if (_warnings.Add(text)) warn(text);
    }

    /// <summary>The id 0 names nothing, and that is no fault.</summary>
    private TRule? Rule<TRow, TRule>(int id, ScriptValues values, Func<TRow, TRule?> read)
        where TRow : unmanaged, IRecord
        where TRule : class
    {
        if (id == 0 || Row<TRow>(id) is not { } row) return null;

        var key = new Key(typeof(TRule), id, values);
        if (_rules.TryGetValue(key, out var known)) return (TRule?)known;

        // Refusing every circle here is what lets a tick follow its rules without fear of never ending.
        if (_beingRead.Count == LongestChain || !_beingRead.Add(key))
        {
            Warn($"Row {id} of the table {RecordType.Of<TRow>().TableName} leads back to itself");
            return null;
        }

        var rule = read(row);
        _beingRead.Remove(key);
        _rules[key] = rule;
        return rule;
    }

    private readonly record struct Key(Type Kind, int Id, ScriptValues Values);
}
