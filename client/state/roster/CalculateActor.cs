using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>An actor's attributes as the roster shows them: its own share in white, its weapon's in green.</summary>
public static class CalculateActor
{
    public static ActorAttr GetAttr(eBattleAttr attr, uint actorBaseId, uint actorLv, uint actorRank, uint actorEvoLv) =>
        GetAttr(attr, GameDataManager.GetData<CDatasetActorData>(actorBaseId), actorLv, actorRank, actorEvoLv);

    /// <summary>Only attack, defence and health have a green share. In all others the weapon counts as white.</summary>
    public static ActorAttr GetAttr(eBattleAttr attr, CDatasetActorData? actorData, uint actorLv, uint actorRank, uint actorEvoLv)
    {
        if (actorData is not { } row) return new ActorAttr(attr);
        if (!Formulas.IsMain(attr)) return new ActorAttr(attr) { AttrValueWhite = GetFormula2(attr, row, actorRank) };
        return new ActorAttr(attr)
        {
            AttrValueWhite = GetFormula1_White(attr, row, actorLv, actorRank, actorEvoLv),
            AttrValueGreen = GetFormula1_Green(attr, (uint)row.ID),
        };
    }

    public static float GetFormula1_White(
        eBattleAttr attr, CDatasetActorData? actorData, uint actorLv, uint actorRank, uint actorEvoLv) =>
        actorData is { } row && Formulas.IsMain(attr)
            ? Formulas.ActorValue(GameDataManager.Records, attr, row, actorLv, actorRank, actorEvoLv)
            : 0;

    /// <summary>The share of the weapon that the actor wears now.</summary>
    public static float GetFormula1_Green(eBattleAttr attr, uint actorBaseId) =>
        LogicActor.Instance.DataMgrBaseId.Get(actorBaseId) is { } actor
        && LogicWeapon.Instance.DataMgrGuid.Get(actor.WeaponGuid) is { } weapon
            ? CalculateWeapon.GetAttr(attr, weapon.Baseid, weapon.Lv, weapon.Rank).AttrValue
            : 0;

    /// <summary>An attribute that doesn't grow with the level, weapon included. 0 for an actor that isn't owned.</summary>
    public static float GetFormula2(eBattleAttr attr, CDatasetActorData? actorData, uint actorRank)
    {
        if (actorData is not { } row || LogicActor.Instance.DataMgrBaseId.Get((uint)row.ID) is null) return 0;
        if (GameDataManager.GetData<CDatasetAttributesData>(row.Attributes) is null) return 0;

        var own = Formulas.IsMain(attr) ? 0 : Formulas.ActorValue(GameDataManager.Records, attr, row, 0, actorRank, 0);
        return own + GetFormula1_Green(attr, (uint)row.ID);
    }

    public static HashSet<eBattleAttr> GetRankModifyAttrs(uint actorBaseId, uint targetRank) =>
        Formulas.RankAttributes(GameDataManager.Records, actorBaseId, targetRank);

    public struct ActorAttr(eBattleAttr attr)
    {
        public eBattleAttr Attr = attr;
        public float AttrValueWhite;
        public float AttrValueGreen;

        public readonly float AttrValue => AttrValueWhite + AttrValueGreen;

        /// <param name="combine">One number in place of the two shares.</param>
        public readonly string ToString(bool combine)
        {
            if (!Formulas.IsMain(Attr)) return CalculateWeapon.PercentText(AttrValueWhite);
            var white = Math.Floor(AttrValueWhite);
            var green = Math.Floor(AttrValueGreen);
            return combine ? $"{white + green}" : UITools.GetLocalizeText("ui_general_53", [$"{white}", $"{green}"]);
        }
    }
}
