namespace GameCenterPlugin;

internal sealed class ActorTwin : UnitTwin
{
    /// <summary>The action that plays no clip.</summary>
    private const int NoAction = 0;

    private Keeper? Keeper => (Keeper?)Body;

    /// <summary>The view hides its model until it is given an action, so there is always one.</summary>
    public void CastEnterBehaviorC(Block _)
    {
        if (Keeper is not { } keeper) return;

        Battle.News.Cue(keeper, CueKind.Action, NoAction);
        if (keeper.Entrance is { } entrance) Battle.News.Show(keeper, entrance);
    }

    /// <summary>Every view that is told yes takes the camera and the sticks, so only the leader's is.</summary>
    public void IsPlayerControlC(Block block) => block.WriteFlag(0, Keeper is { } keeper && keeper == Battle.Squad.Leader);

    public void SwitchLeaderC(Block _)
    {
        if (Keeper is { } keeper) Battle.Squad.MakeLeader(keeper);
    }

    public void SetMoveDirC(Block block)
    {
        if (Keeper is not null) Battle.Squad.Stick = ReadStick(block);
    }

    public void SetRotateDirC(Block block)
    {
        if (Keeper is not { } keeper) return;

        keeper.OrderedAim = ReadStick(block) is { } stick ? Geometry.Towards(Vector2.Zero, stick, keeper.Aim) : null;
    }

    public void SetWeaponC(Block block)
    {
        if (Keeper is not { } keeper) return;

        var weapon = block.Read<LogicWorld.ArsenalWeaponData>(0);
        var sheet = new WeaponSheet(
            Guid: weapon.weaponGUID,
            Id: weapon.baseid,
            Level: weapon.lv,
            Rank: weapon.rank,
            Evolution: weapon.skilllv,
            ArsenalLevel: weapon.arsenalLV);
        Battle.Arms.Give(keeper, sheet);
    }

    public void SetCombineWeaponC(Block block)
    {
        if (Keeper is { } keeper) Battle.Arms.Merge(keeper, weaponId: block.Read<int>(0), partnerId: block.Read<int>(4));
    }

    public void CastSkillC(Block _)
    {
        if (Keeper is { } keeper) Battle.Arms.CastBattleSkill(keeper);
    }

    /// <summary>Works during a pause too, since the tutorial has the button pressed in one.</summary>
    public void CastBurstC(Block _)
    {
        if (Keeper is { } keeper) Battle.Arms.CastUltimate(keeper);
    }

    public void GetMainWeaponCastTimeC(Block block)
    {
        var weapon = Keeper?.MainWeapon;
        block.Write(0, weapon?.Waited(Battle.Now) ?? 0);
        block.Write(4, weapon?.Wait ?? 0);
    }

    public void SetGodModeC(Block block) => Keeper?.IsInvulnerable = block.ReadFlag(0);

    protected override Body? Find(Battle battle, ulong uid) => Among(battle.Squad.Members, uid);

    /// <summary>Null for a stick that is let go, and for one that points to no number.</summary>
    private Vector2? ReadStick(Block block)
    {
        if (!block.ReadFlag(12)) return null;

        var stick = Battle.Ground.Frame.DirectionFromWorld(block.Read<Vector3>(0));
        if (float.IsFinite(stick.LengthSquared())) return Geometry.AtMost(stick, 1);

        Battle.Rules.Warn("A stick's direction was no number");
        return null;
    }
}
