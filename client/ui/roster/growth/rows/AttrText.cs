using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>One attribute of an actor or a weapon, as a number and as the player reads it.</summary>
public readonly record struct AttrText(eBattleAttr Attr, float Value, string Text)
{
    public string Name => UITools.GetBattleAttrName(Attr);

    /// <summary>With the share of the weapon that the actor carries.</summary>
    public static AttrText OfActor(eBattleAttr attr, uint baseId, uint lv, uint rank, uint evoLv)
    {
        var value = CalculateActor.GetAttr(attr, baseId, lv, rank, evoLv);
        return new AttrText(attr, value.AttrValue, value.ToString(combine: true));
    }

    public static AttrText OfWeapon(eBattleAttr attr, uint baseId, uint lv, uint rank)
    {
        var value = CalculateWeapon.GetAttr(attr, baseId, lv, rank);
        return new AttrText(attr, value.AttrValue, value.ToString(combine: true));
    }

    /// <summary>The weapon's attributes that aren't 0, in the order in which screens show them.</summary>
    public static IEnumerable<AttrText> AllOfWeapon(uint baseId, uint lv, uint rank) =>
        UITools.GetBattleAttrOrderList().Select(attr => OfWeapon(attr, baseId, lv, rank)).Where(attr => attr.Value != 0);
}
