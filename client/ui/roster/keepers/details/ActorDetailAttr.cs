/*
 * Fills one row with an attribute's name and its value, which CalculateActor works out from the
 * growth figures that the caller hands in.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>One attribute in the table of all attributes. Light and dark grounds take turns.</summary>
public sealed class ActorDetailAttr : Component
{
    [Bound] private SceneObject _bgWhite = null!;
    [Bound] private SceneObject _bgBlack = null!;
    [Bound] private Label _textAttrName = null!;
    [Bound] private Label _textAttrValue = null!;

    public void SetBattleAttr(int index, eBattleAttr attr, uint actorBaseId, uint actorLv, uint actorRank, uint actorEvoLv)
    {
        // The index counts from 0: rows 0 and 2 are light, row 1 is dark.
        _bgWhite.Active = int.IsEvenInteger(index);
        _bgBlack.Active = int.IsOddInteger(index);
        _textAttrName.Text = UITools.GetBattleAttrName(attr);
        // AttrText.OfActor asks for the combined text; this one doesn't, so that the weapon's
        // share stays apart.
        _textAttrValue.Text = CalculateActor.GetAttr(attr, actorBaseId, actorLv, actorRank, actorEvoLv).ToString(combine: false);
    }
}
