namespace LanternDrift.Tests;

// The two walks that are not left to chance: into a battle, and home from wherever the monkey has got to.
internal sealed partial class Monkey
{
    private const float GlanceSeconds = 0.8f;
    private const int MostStepsHome = 80;

    /// <summary>What leads on where the back key doesn't, the most urgent first.</summary>
    private static readonly string[] _waysOn =
        ["Zone", "Background", "ButtonSubmit", "ButtonLeave", "WeaponItem1", "MergeCard", "ButtonRetreat", "Anywhere", "ButtonOk",
            "Answer", "ButtonLogin"];

    private static bool IsFighting => World.Instance is not null && !World.IsPause();

    private bool IsHome =>
        _game.IsInLobby && UIManager.GetTopPanel() is UILobbyMain && Hand.CanReach(Hand.Find("ButtonExpedition"));

    private static SceneObject? WayOn()
    {
        var controls = ReachableControls();
        if (UIManager.GetTopPanel() is UIInput) return null;

        return _waysOn.Select(name => controls.Find(control => control.Name == name)).FirstOrDefault(way => way is not null);
    }

    /// <summary>If the monkey has left a team and the energy for it.</summary>
    private void SetOut()
    {
        foreach (var name in new[] { "ButtonExpedition", "ButtonSetOut", "ButtonCancel" })
        {
            if (ReachableControls().Find(control => control.Name == name) is not { } button) return;

            _minder.Note($"set out: {button}");
            _game.Click(button);
            Wait(2 * GlanceSeconds);
        }
    }

    private void WalkHome()
    {
        Wait(GlanceSeconds);
        for (var steps = 0; !IsHome; steps++)
        {
            if (steps == MostStepsHome) _minder.Fail($"No way leads out of: {string.Join(" | ", Hand.Texts())}");

            var way = WayOn();
            _minder.Note($"home: {way?.ToString() ?? "Escape"}");
            if (way is null) _game.PressKeys(Key.Escape);
            else _game.Click(way);

            Wait(GlanceSeconds);
        }
    }
}
