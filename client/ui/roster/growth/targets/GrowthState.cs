namespace LanternDrift.Client;

/// <summary>How far an actor or a weapon has grown.</summary>
/// <param name="Exp">What it has gathered towards the next level.</param>
public readonly record struct GrowthState(uint Lv, uint Exp, uint Rank, uint EvoLv)
{
    /// <param name="actor">Null for one that isn't owned: it counts as it would begin.</param>
    public static GrowthState Of(ActorObj? actor) => actor is null
        ? new(GlobalDefine.DefaultActorLv, 0, GlobalDefine.DefaultActorRank, GlobalDefine.DefaultActorEvo)
        : new(actor.Lv, actor.Exp, actor.Rank, actor.EvoLv());

    public static GrowthState Of(WeaponObj weapon) => new(weapon.Lv, weapon.Exp, weapon.Rank, weapon.Skilllv);
}
