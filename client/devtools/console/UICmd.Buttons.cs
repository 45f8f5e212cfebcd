/*
 * Fills the console with its debug buttons and holds the small actions behind them. OnStart calls
 * AddDebugButtons once, which passes each label and action to AddButton, and that builds the
 * button from the template _btnBase inside the scroll view. HideBodyThen and HideBodyAfter wrap an
 * action so that the same click also closes the console's body; unwrapped actions leave it open
 * for repeated clicks. On/off switches go through Flip, which inverts a stored flag and passes on
 * the new value, while the pause button asks the world for its present state.
 */
using static LanternDrift.Client.MainSystem;

namespace LanternDrift.Client;

// The debug buttons. Those that act on a battle or its camera do nothing where there is none.
public sealed partial class UICmd
{
    private const float TiltStepDegrees = 2.5f;
    private const float SteepestTiltDegrees = 90;
    private const float ZoomStep = 0.2f;
    private const int SampleDialogueGroup = 1;

    private static readonly int[] _sampleItems = [7101, 7102, 7103, 7104, 7105, 11001, 11002, 11003, 11004, 11005];

    [Bound] private Button? _btnBase;
    [Bound] private ScrollView? _btnScrollView;

    private bool _hideDebug;
    /// <summary>
    /// The first click on each of these three switches turns it to false and so hides what it
    /// controls. They record only what was last asked for and are not read back from the world.
    /// </summary>
    private bool _showActors = true;
    private bool _showBulletModels = true;
    private bool _showBlocks = true;

    /// <summary>
    /// Without the template or the scroll view it adds nothing and reports nothing, so a layout
    /// that lacks them still loads.
    /// </summary>
    public void AddButton(string name, Action onClick)
    {
        if (_btnBase is null || _btnScrollView is null) return;

        _btnScrollView.Content.SceneObject.AddToolButton(_btnBase, name, onClick);
    }

    /// <summary>
    /// Must run before OnStart switches the template off, and only once, since a second call would
    /// add the whole set again.
    /// </summary>
    private void AddDebugButtons()
    {
        AddButton("Show Log", LogWindow.Toggle);
        AddButton("Send Cmd", SendCmd);
        AddButton("Show FPS", ToggleOverlay);
        // This skips the typed line, so the command gets parameters of Length 0, where the key
        // typed alone would give one empty piece. Get returns empty text in both cases.
        AddButton("lobby", HideBodyThen(static () => AllClientCmdFunc.LoadSceneLobby(new CmdParams())));
        AddButton("HideDebug", ToggleOpenButton);

        AddButton("URP_High", HideBodyThen(static () => SetQuality(eURP_LV.eHigh)));
        AddButton("URP_Mid", HideBodyThen(static () => SetQuality(eURP_LV.eMiddle)));
        AddButton("URP_Low", HideBodyThen(static () => SetQuality(eURP_LV.eLow)));
        AddButton("ShowCollision", HideBodyThen(PreviewHeightAtLeader));
        AddButton("GodMode", ToggleGodMode);

        AddButton("Pause", ToggleSimulation);
        AddButton("ShowActor", () => World.ShowActors(Flip(ref _showActors)));
        AddButton("ShowBullet", static () => World.ShowBullets(Flip(ref Bullet._ShowModel)));
        AddButton("ShowBulletModel", () => ShowBulletModels(Flip(ref _showBulletModels)));
        AddButton("ShowParticle", static () => Bullet._ShowParticle = !Bullet._ShowParticle);

        AddButton("ShowBlock", () => World.ShowBlock(Flip(ref _showBlocks)));
        AddButton("SceneList", HideBodyThen(static () => UIManager.OpenUIPanel<UITempSceneList>(UITempSceneList.Address)));
        AddButton("FastToStage", HideBodyAfter(static () => Flip(ref UISection._EnableFastToStage)));
        AddButton("ForceSweep", HideBodyAfter(static () => Flip(ref UISection._ForceSweep)));
        AddButton("Hierarchy", static () => RuntimeHierarchyController.Show(true));

        AddButton("TerrainHigh", HideBodyThen(static () => World.UpdateTerrainMaterial(prePixelNormal: true)));
        AddButton("TerrainLow", HideBodyThen(static () => World.UpdateTerrainMaterial(prePixelNormal: false)));
        AddButton("SectionComplete", HideBodyThen(World.CloseSection));
        AddButton("DamageSum", LogDamageSums);
        AddButton("TestTip", static () => UITip.ShowTip("ui_battle_25"));

        AddButton("TestDialogue", HideBodyThen(PlaySampleDialogue));
        AddButton("Tilt+", static () => Tilt(TiltStepDegrees));
        AddButton("Tilt-", static () => Tilt(-TiltStepDegrees));
        // A smaller _Zoom means closer. Each click moves it by 0.2 with no limit applied here, and
        // without a camera the assignment is skipped.
        AddButton("ZoomIn", static () => CameraController._Instance?._Zoom -= ZoomStep);
        AddButton("ZoomOut", static () => CameraController._Instance?._Zoom += ZoomStep);

        AddButton("ResetGuide", static () => LogicPlayer.Instance.ResetGuide());
        AddButton("ToLogin", HideBodyAfter(static () => LogicLogin.Instance.GoToSceneLogin()));
        AddButton("UIGuide", static () => UIManager.OpenUIPanel(UIGuide.Address));
        AddButton("ResetAnnouncement", UIAnnouncement.ForgetReading);
        AddButton("UIItemShow1", HideBodyThen(static () => UIItemShow.Show(_sampleItems, isNew: true)));
    }

    /// <summary>
    /// Combined delegates run from left to right, so the body is already closed when the action
    /// starts, and stays closed if the action throws.
    /// </summary>
    private Action HideBodyThen(Action action) => HideBody + action;

    /// <summary>
    /// Here the action runs first; if it throws, HideBody is not reached and the body stays open.
    /// </summary>
    private Action HideBodyAfter(Action action) => action + HideBody;

    /// <summary>The hidden button still takes a click.</summary>
    private void ToggleOpenButton()
    {
        var isHidden = Flip(ref _hideDebug);
        // Only the alpha of the button's own graphic drops to 0. The button itself stays active so
        // that a second click can bring it back, and its children, which have their own
        // visibility, are switched off separately.
        _btnOpen.TargetGraphic?.Color = Color.White with { A = isHidden ? 0 : 1 };
        foreach (var child in _btnOpen.SceneObject.Children)
            child.Active = !isHidden;
    }

    /// <returns>The new value.</returns>
    private static bool Flip(ref bool flag) => flag = !flag;

    /// <summary>For this run only: the player's options keep their level.</summary>
    private static void SetQuality(eURP_LV level) => MainSystem.Instance?._URP_LV = level;

    private static void PreviewHeightAtLeader()
    {
        if (Actor.MyActor is { } leader) World.Instance?.PreviewHeight(leader.SceneObject.Position);
    }

    private static void ToggleGodMode()
    {
        // The flag is flipped once, before the loop, so that all actors get the same value, 1 for
        // on and 0 for off. Only actors registered at the moment of the click are told.
        var isOn = Flip(ref Actor._GodMode);
        foreach (var actor in Actor._Actors.Values)
            Actor.SetGodModeC.Do(actor, isOn ? 1 : 0);
    }

    /// <summary>Unlike the game's own pause, this one leaves the camera free to tilt and zoom.</summary>
    private static void ToggleSimulation()
    {
        if (World.Instance is not { } world) return;

        // The state is read from the world on each click, not kept here, so the button also ends a
        // pause that something else began.
        var isPaused = World.IsPauseC.DoOut(world).v0 != 0;
        World.PauseC.Do(world, isPaused ? 0 : 1);
    }

    private static void ShowBulletModels(bool show)
    {
        if (World.Instance is not { } world) return;

        // Inactive bullets are included so that they too carry the new setting when they are next
        // switched on.
        foreach (var bullet in world._BulletRoot.GetAllInChildren<Bullet>(includeInactive: true))
        {
            // Only the first child counts as the model; a bullet without children is passed over.
            if (bullet.SceneObject.Children is [var model, ..]) model.Active = show;
        }
    }

    private static void LogDamageSums()
    {
        if (World.Instance is not { } world) return;

        // Writes one log line for each weapon of each actor. The weapons come from LogicWorld, but
        // the damage is asked of the running world, hence the check above.
        foreach (var (actorID, arsenal) in LogicWorld.Instance._ActorArsenals)
        {
            foreach (var weapon in arsenal.Select(static entry => entry.Value))
            {
                var damage = world.DamageOf(actorID, weapon);
                Log.Info($"DamageSun({damage}) Actor({actorID}) ID({weapon.baseid}) GUID({weapon.weaponGUID}))");
            }
        }
    }

    private static void PlaySampleDialogue() => UIDialogue.OpenDialogue(
        SampleDialogueGroup, isDebugMode: true, static group => Log.Info($"[UIDialogue] Cmd Dialogue CLose, GroupID: {group}"));

    private static void Tilt(float degrees)
    {
        // The result stays between 0 and 90 degrees: from 89 a step of 2.5 would give 91.5 and
        // ends at 90, and from 1 a step down ends at 0.
        if (CameraController._Instance is { } camera) camera._Tilt = Math.Clamp(camera._Tilt + degrees, 0, SteepestTiltDegrees);
    }
}
