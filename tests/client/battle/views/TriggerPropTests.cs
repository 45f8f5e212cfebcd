/*
 * Checks scene props that appear or vanish with a trigger count. Put creates a prop from a text of
 * semicolon-separated fields, and the count comes from PuppetBattle's TriggerCount, which the
 * prop's world reads through GetTriggerStateC. Tests change the count, step frames and look at
 * whether the object is active.
 */
namespace LanternDrift.Tests;

public sealed class TriggerPropTests : PuppetBattle
{
    /// <summary>
    /// The character at position n of the pattern tells whether the prop shows at count n, tested
    /// against 2. Types 0 to 5 thus mean equal, at least, more than, at most, less than, and never.
    /// </summary>
    [Theory]
    [InlineData(0, "..x.")]
    [InlineData(1, "..xx")]
    [InlineData(2, "...x")]
    [InlineData(3, "xxx.")]
    [InlineData(4, "xx..")]
    [InlineData(5, "....")]
    public void A_prop_shows_at_the_counts_that_pass_its_test(int compareType, string shownAtCounts)
    {
        var prop = Put("building/mill_1", $"0,0,0;0,0,0;1,1,1;1;1;0;0;1;{compareType};2");

        var shown = "";
        // The loop variable is the property that the simulation answers with, so each pass changes
        // the count before its step.
        for (TriggerCount = 0; TriggerCount < 4; TriggerCount++)
        {
            Step();
            shown += prop.SceneObject.Active ? 'x' : '.';
        }

        Assert.Equal(shownAtCounts, shown);
    }

    [Fact]
    public void A_gate_takes_a_second_of_battle_to_go_and_stays_when_it_is_shut_again_within_it()
    {
        var gate = Put("thing/gate", "1.5,0,-7;0,90;1,1,1;4;1;8;2;1;4;1").SceneObject;
        // The rotation field holds two numbers instead of three and leaves the rotation at
        // identity, while the position is still applied.
        Assert.Equal((new Vector3(1.5f, 0, -7), Quaternion.Identity), (gate.LocalPosition, gate.LocalRotation));

        TriggerCount = 1;
        StepSeconds(0.9f);
        // The count falls back after 0.9 seconds, which has to cancel the removal: 1.4 seconds
        // after the trigger the gate still stands.
        TriggerCount = 0;
        StepSeconds(0.5f);
        Assert.True(gate.Active);

        TriggerCount = 1;
        Step();
        World.SetPause(true, false);
        // Two paused seconds must not count towards the one second that the gate needs.
        StepSeconds(2);
        Assert.True(gate.Active);

        World.SetPause(false, false);
        StepSeconds(1.1f);
        Assert.False(gate.Active);
    }

    /// <summary>
    /// The first text stops after five fields, the second ends in a word where a number belongs.
    /// Both begin with a readable position of 5, which must not be applied either.
    /// </summary>
    [Theory]
    [InlineData("5,0,0;0,0,0;1,1,1;4;1")]
    [InlineData("5,0,0;0,0,0;1,1,1;4;1;8;2;1;4;many")]
    public void A_bad_text_is_told_and_sets_nothing(string text)
    {
        ExpectError($"PasteTextData error : {text}");
        var prop = Put("thing/gate", text);

        Assert.Equal((Vector3.Zero, 1), (prop.SceneObject.LocalPosition, prop._SizeX));
    }

    [Fact]
    public void A_prop_that_is_put_on_a_cell_finds_that_cell_again()
    {
        var prop = Put("thing/gate", "0,0,0;0,0,0;1,1,1;4;1;0;0;1;4;1");
        prop.SetGrid(new GridPosition(8, 2));

        Assert.Equal((new Vector3(0, 0, -7.5f), new GridPosition(8, 2)), (prop.SceneObject.LocalPosition, prop.ToGrid()));
    }

    private TriggerObjectCS Put(string model, string text)
    {
        var root = World.SceneObject.Find("TriggerObjectRoot")!;
        TriggerObjectCS.CreateByTextData(0, $"AddressableBundle/model/{model}.prefab", text, root);
        Step(2);
        // Inactive objects are included because a prop may already have hidden itself during the
        // two steps.
        return root.GetInChildren<TriggerObjectCS>(includeInactive: true)!;
    }
}
