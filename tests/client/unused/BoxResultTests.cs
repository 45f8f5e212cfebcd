/*
 * Checks the long list of box results with a small template that binds just the parts the list
 * needs. Rewards are added first, and ApplyReward then turns them into rows.
 */
namespace LanternDrift.Tests;

public sealed class BoxResultTests
{
    private const int Emri = 101;

    [Fact]
    public void The_long_result_list_tells_both_levels_and_leaves_out_what_the_tables_lack()
    {
        using var run = UIRun.WithGameContent();
        var list = run.Show("""
            <object component="BoxResult">
              <scroll bind="_bgResultScrollView"><column/></scroll>
              <column bind="_bgResultItem">
                <row bind="_boxResultItemList" component="BoxResultItem">
                  <object bind="_weaponItemIcon" style="weapon-icon"><image bind="_imgFrame"/></object>
                  <text bind="_textName"/><text bind="_textDescription"/>
                  <object bind="_bgLevel"><text bind="_textOldLevel"/><text bind="_textNewLevel"/></object>
                </row>
              </column>
            </object>
            """).Get<BoxResult>()!;
        var blade = new BoxRewardParam(BoxRewardParam.eType.Weapon, 1, Emri, 0, 3001, 4);
        // The two equal blades must end up in one row, and the copy with weapon id 1 must add
        // none.
        foreach (var reward in new[] { blade, blade, blade with { WeaponBaseId = 1 } })
            list.AddReward(reward);

        list.ApplyReward();

        Assert.Single(Scenes.FindAll<BoxResultItem>());
        // The level labels come last in the template, so the final two texts are the old and the
        // new level.
        Assert.Equal(["4/5", "5/5"], Hand.Texts().TakeLast(2));
    }
}
