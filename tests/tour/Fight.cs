namespace LanternDrift.Tests.Tour;

/// <summary>
/// One battle, from the click that sets out to its result. The game steers; the tour takes the cards, spins the chests and
/// pictures whatever it sees for the first time.
/// </summary>
internal sealed class Fight(Visit visit)
{
    /// <summary>Long frames, for speed, and still above the rate at which the world hides mobs.</summary>
    private const float FrameSeconds = 1 / 20f;

    private const float LongestSeconds = 600;
    private const float EntranceSeconds = 0.8f;

    /// <summary>By then the waves have filled the island, and the shortest leg is not over yet.</summary>
    private const int BusySecond = 40;

    private static UIBattle Hud => UIBattle.Instance!;

    private static bool IsOver => Hud._UIBattleResult.IsActive();

    /// <summary>Lets the battle play itself to its end.</summary>
    /// <param name="picture">The name of a picture from the thick of it.</param>
    public void Win(string? picture)
    {
        Begin();
        if (!Hand.Find<Toggle>("ToggleAuto").IsOn) visit.Click("ToggleAuto");

        if (picture is not null)
        {
            PlayUntil(() => IsOver || (UIBattle.BattleSeconds >= BusySecond && !World.IsPause()));
            visit.Picture(picture);
        }

        PlayToResult();
    }

    /// <summary>Looks at the pause panel, walks a few steps, and then stands still among the creatures.</summary>
    public void Lose()
    {
        Begin();
        visit.Back();
        visit.Picture("pause");
        visit.Tap("ButtonResume");

        Input.PressKey(Key.W);
        visit.StepSeconds(1);
        Input.ReleaseKey(Key.W);

        PlayToResult();
    }

    /// <summary>A merge comes first, then whatever leads to one soonest.</summary>
    private static (bool, bool, bool, int) Appeal(UIBattleSelectionItem card)
    {
        var parts = card.SceneObject.Tree().Where(part => part.IsActiveInHierarchy).ToLookup(part => part.Name);
        var isPartner = parts.Contains("NewSupport") && parts.Contains("MergesWith");
        var levels = parts.Contains("MergeMark") ? parts["LevelReached"].Count() : 0;
        return (parts.Contains("Merge"), parts.Contains("NewKeeper"), isPartner, levels);
    }

    private void Begin()
    {
        visit.AwaitBattle();
        visit.StepSeconds(EntranceSeconds);
        PlayUntil(() => !World.IsPause());
    }

    private void PlayToResult()
    {
        PlayUntil(() => IsOver);
        visit.StepSeconds(2);
    }

    private void PlayUntil(Func<bool> condition)
    {
        for (var end = Time.UnscaledNow + LongestSeconds; !condition(); visit.Step(seconds: FrameSeconds))
        {
            if (Time.UnscaledNow > end) throw new TimeoutException($"The battle didn't get there within {LongestSeconds} s.");

            if (UIManager.IsOpen<UIDialogue>()) ReadLine();
            else if (UIManager.IsOpen<UIBox>()) SpinChest();
            else if (Hud._UIBattleCombine.IsActive()) Merge();
            else if (Hud._UIBattleSelection.IsActive()) TakeCard();
            else WatchForBoss();
        }
    }

    private void ReadLine()
    {
        visit.StepSeconds(Story.LineSeconds);
        visit.FirstPicture("dialogue-in-battle");
        visit.TurnPage();
    }

    private void SpinChest()
    {
        visit.StepSeconds(EntranceSeconds);
        visit.FirstPicture("chest");

        PressChest();   // spins
        PressChest();   // stops
        PressChest();   // shows the prizes
        visit.FirstPicture("chest-result");

        var chest = UIBox.Instance!;
        while (!chest.IsBeingDestoryed)
            PressChest();
    }

    private void PressChest()
    {
        visit.Click(Screen.Size * new Vector2(0.5f, 0.25f));
        visit.StepSeconds(EntranceSeconds);
    }

    private void Merge()
    {
        visit.StepSeconds(EntranceSeconds);
        visit.FirstPicture("merge");
        Take(Hand.Find("MergeCard"));
    }

    private void TakeCard()
    {
        visit.StepSeconds(EntranceSeconds);
        if (UIManager.GetTopPanel() != Hud) return;

        var card = Scenes.FindAll<UIBattleSelectionItem>().MaxBy(Appeal)!;
        var (merges, callsKeeper, isPartner, _) = Appeal(card);
        if (callsKeeper) visit.FirstPicture("cards-keepers");
        else if (merges) visit.FirstPicture("cards-merge");
        else if (isPartner) visit.FirstPicture("cards-supports");
        else visit.FirstPicture("cards");

        Take(card.SceneObject);
    }

    private void Take(SceneObject card)
    {
        visit.Click(card);
        Input.RemovePointer();
    }

    private void WatchForBoss()
    {
        if (visit.HasPicture("battle-boss") || Scenes.Find<UIBattleBossHPItem>() is null) return;

        visit.PictureAfter(EntranceSeconds, "battle-boss");
    }
}
