/*
 * Finds a stage on the chart and takes the captain through it. OpenStage must come first, since
 * SetOut, Sweep's buttons and ChooseTeam work on the stage panel that it leaves open. SetOut
 * starts one leg and WinLeg fights it, and SailToTheEnd alternates the two until the server lists
 * the stage as cleared.
 */
namespace LanternDrift.Tests;

// Finding a stage on the sea chart, and going through its legs.
internal sealed partial class Captain
{
    public void Clear(int stage)
    {
        OpenStage(stage);
        SailToTheEnd(stage);
    }

    /// <summary>
    /// The condition is checked before the first leg, so a stage that is already cleared isn't
    /// sailed again.
    /// </summary>
    public void SailToTheEnd(int stage) => Repeat(
        () =>
        {
            SetOut();
            WinLeg();
        },
        until: () => game.Server.Player.ClearedStages.Contains(stage));

    public void Sweep(int stage)
    {
        // Each round sweeps once, and the button for turning back shows that the voyage still has
        // legs to go.
        OpenStage(stage);
        do
        {
            Click("ButtonSweep");
            Click("ButtonOk");
            if (UIManager.IsOpen<UISweepResult>()) Click("Anywhere");
        }
        while (Voyages.Shows("ButtonTurnBack"));

        Assert.True(LogicWorld.Instance._StageCompleteSC is { IsFinalStage: true } last && last.StageId == stage);
    }

    public void OpenStage(int stage)
    {
        var block = GameDataManager.FindData<CDatasetWorld_blockData>(row => row.Stage.Contains(stage))!.Value;
        Visit("ButtonMap");

        // The chart's own tutorial ends with a click on the first island.
        if (UIManager.GetTopPanel() is UISection) GoBack();
        ClickIsland(Hand.Find($"Block_{block.ID}"));

        var stages = block.Stage.ToList();
        // Tells the place of the shown stage within its block by its title, or -1 if no title
        // matches. -1 is below any wanted place, so the search then presses Next.
        int Shown() => stages.FindIndex(each => Armoury.Text("StageName") == Voyages.Text($"stage_{each}_name"));
        var wanted = stages.IndexOf(stage);
        Repeat(() => Click(Shown() < wanted ? "ButtonNext" : "ButtonPrevious"), until: () => Shown() == wanted);
    }

    public void ChooseTeam(uint team)
    {
        Click("UISection/ButtonTeam");
        Click(Scenes.FindAll<UIWorld_Team>().Last(each => each._TeamID == team).SceneObject);
    }

    /// <summary>At a fork the first way is taken, and a warning about the team goes unheeded.</summary>
    public void SetOut()
    {
        var open = Scenes.FindAll<UISectionItem>().Where(node => node._Status == UISectionItem.Status.eOpen).ToList();
        // With a single open node there is nothing to choose.
        if (open.Count > 1) Click($"NodeButton_{open[0]._NodeID}");

        Click("ButtonSetOut");
        // Cancel declines what the warning offers, and the leg starts all the same, as the next
        // check demands.
        if (UIManager.IsOpen<UIConfirm>()) Click("UIConfirm/ButtonCancel");
        Assert.True(IsInBattle, $"The leg doesn't start: {string.Join(" | ", UIManager.GetTopPanel()!.Texts())}");
    }

    public void TurnBack()
    {
        Click("ButtonTurnBack");
        Click("UIConfirm/ButtonSubmit");
    }

    private void ClickIsland(SceneObject island)
    {
        const float dragPixels = 400;
        Repeat(PullNearer, until: () => Hand.CanReach(island));
        Click(island);

        void PullNearer()
        {
            // An island on the right is brought nearer by pulling the chart to the left, and the
            // other way round.
            var isOnTheRight = Hand.MiddleOf(island).X > Screen.Width / 2;
            game.Drag(Screen.Size / 2, new Vector2(isOnTheRight ? -dragPixels : dragPixels, 0));
            Glance();
        }
    }
}
