/*
 * Shows one member's arsenal in two kinds of row, built from templates written here. The
 * constructor gives the member a weapon and a support on a staged battle, which both tests read
 * and Dispose takes down. Make places a row under the battle's Hud, and the test then compares its
 * visible texts and parts.
 */
using static LanternDrift.Tests.StagedBattle;

namespace LanternDrift.Tests;

/// <summary>The two rows that show one member with its arsenal. No template of the game holds them, so these do.</summary>
public sealed class MemberRowTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, so the battle stands when the arsenal is
    /// added.
    /// </summary>
    private readonly StagedBattle _battle = new();

    public MemberRowTests()
    {
        Map.AddActorArsenalLV(Emri, 11, 0, 1);
        Map.AddActorArsenalLV(Emri, 0, 5006, 3);
    }

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void A_summary_sorts_the_arsenal_into_weapons_and_supports_with_their_levels()
    {
        var summary = Make<UIBattleSelectionActor>("""
            <object component="UIBattleSelectionActor">
              <include src="AddressableBundle/UI/UIBattle/SquadCard.include" bind="_actor" active="true"/>
              <object bind="_focus"/>
              <object bind="_mask"/>
              <object bind="_weaponItem" style="arsenal-icon" active="false"/>
              <row name="OwnWeapons" bind="_weaponRoot"/>
              <row name="OwnSupports" bind="_supportItemRoot"/>
              <object><text bind="_weaponLVs"/></object>
              <object><text bind="_weaponLVs" text="unused"/></object>
              <object><text bind="_supportItemLVs"/></object>
            </object>
            """);
        summary.Setup(Actor.MyActor!);
        summary.SetFocus(true);
        // Setting the same focus again must change nothing.
        summary.SetFocus(true);

        // There are two weapon labels but one weapon, so the label reading "unused" must be
        // hidden. The weapon shows level 2 and the support level 3.
        Assert.Equal(["2", "3"], summary.Texts());
        Assert.Equal((1, 1), (Hand.Find("OwnWeapons").Children.Count, Hand.Find("OwnSupports").Children.Count));
    }

    [Fact]
    public void A_details_row_fills_its_slots_and_marks_those_that_are_left()
    {
        _battle.Damage[3001] = 640;
        UIBattleDetail.UpdateMaxDamage();
        // The second slot has no damage label, and the row must still draw it.
        var row = Make<BattleDetailMember>("""
            <object>
              <BattleDetailMember>
                <_weaponSlots _weaponIconItem="#Icon1" _imgEmpty="#Empty1" _textLevel="#Level1" _textDmg="#Damage1"/>
                <_weaponSlots _weaponIconItem="#Icon2" _imgEmpty="#Empty2" _textLevel="#Level2"/>
              </BattleDetailMember>
              <image bind="_imgActorIcon _imgHp"/>
              <text bind="_textActorLevel"/>
              <object name="Icon1" style="arsenal-icon"/><image name="Empty1"/><text name="Level1"/><text name="Damage1"/>
              <object name="Icon2" style="arsenal-icon"/><image name="Empty2"/><text name="Level2"/>
            </object>
            """);
        row.UpdateUI();

        Assert.Equal(["Lv.12", "<color=#FFFFFF>2/5</color>", "640", "<color=#FFFFFF>MAX</color>"], row.Texts());
        // The first slot is taken and hides its empty mark, while the second keeps it.
        Assert.True(Shows("Empty2") && !Shows("Empty1"));
    }

    /// <summary>
    /// T must sit on the template's root object, because Get looks there and not among the
    /// children.
    /// </summary>
    private static T Make<T>(string template) where T : Component =>
        Template.Parse(template).Instantiate(Hud.SceneObject).Get<T>()!;
}
