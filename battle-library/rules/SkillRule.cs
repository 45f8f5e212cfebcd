namespace GameCenterPlugin;

/// <summary>A row of the skill table: a level of a weapon, of a support or of a keeper's own skill.</summary>
internal sealed class SkillRule
{
    public SkillRule(CDatasetSkillData row, Rulebook rules)
    {
        var values = new ScriptValues(row.Value1, row.Value2, row.Value3);
        Behavior = rules.Behavior(row.Behavior, values);
        Buff = rules.Buff(row.Buff, values);
        Wait = row.CDTime / 1000f;
        Energy = row.Energy;
    }

    public BehaviorRule? Behavior { get; }

    /// <summary>Lasts for as long as the skill is had.</summary>
    public BuffRule? Buff { get; }

    /// <summary>Seconds between two uses.</summary>
    public float Wait { get; }

    /// <summary>What an ultimate costs.</summary>
    public int Energy { get; }
}
