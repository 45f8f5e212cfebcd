/*
 * Places a button under an unlock group on the lobby's canvas and clicks it, once for a player at
 * the beginning and once for one with full progress. The click works only for the second; the
 * first gets the text of the unlock condition instead.
 */
using LanternDrift.Server;

namespace LanternDrift.Tests;

public sealed class UnlockGroupTests
{
    private const int AfterFirstStage = 1;

    [Theory]
    [InlineData(FirstState.Beginning, false)]
    [InlineData(FirstState.Full, true)]
    public void A_locked_control_says_what_opens_it_and_an_unlocked_one_works(FirstState state, bool opens)
    {
        using var game = new TestGame(state).EnterLobby();
        var screen = Template.Parse($"""
            <object>
              <UIUnlockGroups>
                <_unlockGroupInfos UnlockId="{AfterFirstStage}"><SelectableItems SelectableObj="#Gate"/></_unlockGroupInfos>
              </UIUnlockGroups>
              <button name="Gate" size="200"/>
            </object>
            """).Instantiate(UIManager.GetCanvas()!.SceneObject);
        var gate = screen.GetInChildren<Button>()!;
        var clicked = false;
        gate.Clicked += () => clicked = true;
        game.Step();
        // The gate is shut in both cases until UpdateConditions has compared the condition with
        // the player's progress.
        Assert.False(gate.Interactable);

        screen.Get<UIUnlockGroups>()!.UpdateConditions();
        game.StepSeconds(0.5f);
        game.Click(gate);
        game.StepSeconds(0.5f);

        // Whether or not the gate has opened, exactly one child is left below it.
        Assert.Single(gate.SceneObject.Children);
        Assert.Equal(opens, clicked);
        Assert.Equal(!opens, Hand.Texts().Contains(UITools.GetLocalizeText("unlock_1_name")));
    }
}
