namespace LanternDrift.Tests;

/// <summary>A player who clicks on in whatever stops the battle.</summary>
internal static class BattleClicks
{
    /// <summary>One step through whatever lies on top.</summary>
    public static void ClickWhatWaits(this TestGame game)
    {
        switch (UIManager.GetTopPanel())
        {
            case UIConfirm:
                game.Click("UIConfirm/ButtonSubmit");
                game.AwaitLogin();
                break;
            case UIDialogue:
                UIDialogue.CloseDialogue();
                game.Step();
                break;
            case UIBox:
                game.Click(Screen.Size / 2);
                break;
            case UILevelUp:
                game.ClosePopups();
                break;
            case UIBattle hud when hud._UIBattleDetail.IsActive():
                game.Click("ButtonResume");
                break;
            case UIBattle { IsChoosing: true } hud:
                game.Click(hud._UIBattleCombine.IsActive() ? "MergeCard" : "WeaponItem1");
                break;
            case UIBattle hud when hud._UIBattleResult.IsActive():
                game.Click(StagedBattle.Shows("Anywhere") ? "Anywhere" : "ButtonOk");
                break;
        }
    }
}
