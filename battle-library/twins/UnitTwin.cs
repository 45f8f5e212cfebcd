/*
 * Stands between a unit of the battle and its view in the client. Queries read the bound unit and
 * write into the caller's block, while cues from the battle arrive in Play and become calls to the
 * client. The buff effects shown last are remembered here, so that an unchanged set isn't sent
 * again.
 */
namespace GameCenterPlugin;

/// <summary>What the twins of actors and mobs share.</summary>
internal abstract class UnitTwin : BodyTwin
{
    private const int MostBuffEffects = 8;

    /// <summary>
    /// Only the first `_shownCount` entries hold. After [3, 5, 7] gives way to [4], the array reads
    /// [4, 5, 7] with a count of 1.
    /// </summary>
    private readonly int[] _shownEffects = new int[MostBuffEffects];
    private int _shownCount;

    /// <summary>
    /// A null body passes the cast, but one that isn't a Unit throws.
    /// </summary>
    protected Unit? Unit => (Unit?)Body;

    public void GetTransformC(Block block)
    {
        WritePlacement(block);
        block.WriteFlag(16, Unit?.IsWalking ?? false);
    }

    // Where a key means nothing, the caller's default stays in the value's place.
    public void GetValueFloatC(Block block)
    {
        var data = block.Read<Actor.GetValueFloatData>(0);
        if (Value(data.type, withBuffs: data.buff != 0) is { } value) block.Write(0, data with { value = value });
    }

    // Rounded up, so that no living unit has a health of 0.
    public void GetValueIntC(Block block)
    {
        var data = block.Read<Actor.GetValueIntData>(0);
        if (Value(data.type, withBuffs: true) is { } value) block.Write(0, data with { value = (int)MathF.Ceiling(value) });
    }

    public void GetValueInt64C(Block block)
    {
        var data = block.Read<Actor.GetValueInt64Data>(0);
        if (Value(data.type, withBuffs: true) is { } value) block.Write(0, data with { value = (ulong)MathF.Ceiling(value) });
    }

    public override void Play(in Cue cue)
    {
        switch (cue.Kind)
        {
            case CueKind.Hit: ShowHit(cue.Hit); break;
            case CueKind.Action: Call("PlaySkillActionCS", cue.Number); break;
            case CueKind.Effect: Call("PlaySkillFXCS", cue.Number); break;
            case CueKind.BuffEffects: ShowBuffEffects(); break;
        }
    }

    /// <summary>
    /// This cue leads to ShowBuffEffects, so buffs from before the binding show too.
    /// </summary>
    protected override void OnBound() => Battle.News.Cue(Body!, CueKind.BuffEffects);

    private float? Value(int type, bool withBuffs)
    {
        var key = (UnitAttribute)type;
        if (Unit is { } unit) return unit.Value(key, withBuffs);

        // Without a unit, health reads as 0, and null tells the callers to write nothing.
        return key == UnitAttribute.HP ? 0 : null;
    }

    private void ShowHit(HitReport hit) =>
        Call("HitMeCS", new Actor.HitMeData
        {
            fromDir = Battle.Ground.Frame.YawOf(hit.Way),
            bulletID = hit.BulletId,
            damage = hit.Damage,
            damageStatus = (int)hit.Status,
        });

    /// <summary>The client gets the whole set, and only when it has changed.</summary>
    private void ShowBuffEffects()
    {
        Span<int> room = stackalloc int[MostBuffEffects];
        // Without a unit the set is empty, which clears the effects still shown.
        var effects = Unit is { } unit ? unit.Buffs.Effects(room) : room[..0];
        if (effects.SequenceEqual(_shownEffects.AsSpan(0, _shownCount))) return;

        effects.CopyTo(_shownEffects);
        _shownCount = effects.Length;
        Call("SetBuffFXsCS", NArray.Of<int>(effects));
    }
}
