namespace LanternDrift.Tests;

// A leg, from its first frame to the map. Auto-play fights; cards, chests and stories are the captain's.
internal sealed partial class Captain
{
    /// <summary>A leg that is lost so often is too hard for the squad that the game has given.</summary>
    private const int MostDefeats = 6;

    private const float LongestLegSeconds = 900;

    public static IEnumerable<uint> Fighters => Actor._Actors.Values.Select(actor => (uint)actor._ID);

    private static UIBattle Hud => UIBattle.Instance!;

    private static bool HasResult => UIManager.GetTopPanel() is UIBattle && Hud._UIBattleResult.IsActive();

    /// <summary>A lost leg is tried again.</summary>
    /// <param name="atStart">Looks at the battle as it begins.</param>
    public void WinLeg(Action? atStart = null)
    {
        var section = LogicWorld.Instance._SectionDataNow!.SectionID;
        atStart?.Invoke();
        for (var defeats = 0; !Fight(new Helmsman(game).Act); defeats++)
        {
            logbook.WriteLine($"{section} lost after {UIBattle.BattleSeconds:0} s");
            Assert.True(defeats < MostDefeats, $"Section {section} is lost again and again.");
            Click("ButtonRetry");
        }

        // A leg that is only a story leads back to the map by itself.
        if (!IsInBattle) return;

        logbook.WriteLine($"{section} won after {UIBattle.BattleSeconds:0} s, energy {Energy}");
        Click("ButtonOk");
        if (IsInBattle) Click("Anywhere");
    }

    public void LoseLeg() => Assert.False(Fight(act: () => { }), "The leg was won without a move.");

    public void LeaveBattle()
    {
        GoBack();
        Click("ButtonLeave");
        Click("UIConfirm/ButtonSubmit");
    }

    public float LeadersFullHealth() => Actor.MyActor!.Value(UnitAttribute.HPMax);

    /// <param name="act">Runs before each frame in which nothing else asks for the player.</param>
    /// <returns>Whether the leg was won.</returns>
    private bool Fight(Action act)
    {
        var deadline = Time.UnscaledNow + LongestLegSeconds;
        while (IsInBattle && !HasResult)
        {
            Assert.True(Time.UnscaledNow < deadline, $"The battle doesn't end. On top: {UIManager.GetTopPanel()}");
            if (!Attend()) act();
            game.Step(seconds: FrameSeconds);
        }

        Input.ReleaseAll();
        Rest();
        return !Voyages.Shows("ButtonRetry");
    }

    /// <summary>Deals with what has stopped the fight. False when nothing has.</summary>
    private bool Attend()
    {
        if (IsLoading || UIManager.IsOpeningAny()) return true;

        if (IsBeingTaught) game.FollowGuide();
        else if (RewardPopups.IsOpen) game.ClosePopups();
        else if (UIManager.GetTopPanel() is UIDialogue) ReadStory();
        else if (UIManager.GetTopPanel() is UIBox) TapChest();
        else if (Hud.IsChoosing) TakeCard();
        else return World.IsPause() || Hud.IsOver || UIScreenBlock.IsLock();

        return true;
    }

    /// <summary>Page by page, and with every answer.</summary>
    private void ReadStory()
    {
        var story = UIManager.GetTopPanel()!;
        HashSet<int> answered = [];
        Repeat(ReadOn, until: () => story.IsBeingDestoryed || story.IsDestroyed);

        void ReadOn()
        {
            Wait(GlanceSeconds);
            if (Reader.Answers().Count > 0) answered.Add(game.Answer(answered));
            else game.TurnPage();
        }
    }

    private void TapChest()
    {
        game.Click(Screen.Size / 2);
        Wait(GlanceSeconds / 2);
    }

    private void TakeCard()
    {
        Wait(GlanceSeconds);
        if (IsBeingTaught || UIManager.GetTopPanel() is not UIBattle || !Hud.IsChoosing) return;

        game.Click(Hud._UIBattleCombine.IsActive() ? "MergeCard" : "WeaponItem1");
    }
}
