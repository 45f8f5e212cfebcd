using System.Numerics;
using static LanternDrift.Tests.StagedBattle;

namespace LanternDrift.Tests;

/// <summary>The camera looks along -z, so up on the screen is -z on the ground and right is -x.</summary>
public sealed class StickTests : IDisposable
{
    private const float Diagonal = 0.7071f;

    private static readonly Vector2 _leftRest = new(160, 160);
    private static readonly Vector2 _inLeftArea = new(400, 500);

    private readonly StagedBattle _battle = new(enter: false);

    public void Dispose() => _battle.Dispose();

    [Theory]
    [InlineData(0, -1, Key.W)]
    [InlineData(1, 0, Key.Left)]
    [InlineData(-Diagonal, Diagonal, Key.S, Key.D, Key.Right)]
    [InlineData(0, -1, Key.A, Key.D, Key.Up)]
    public void Keys_walk_at_full_speed_from_the_frame_of_the_press_until_they_are_let_go(float x, float z, params Key[] keys)
    {
        Enter(ClientOptions.eJoystick.Dynamic);
        foreach (var key in keys)
            Input.PressKey(key);

        _battle.Step();
        AssertWalks(x, z);

        foreach (var key in keys)
            Input.ReleaseKey(key);

        _battle.Step();
        Assert.Equal((Vector3.Zero, false), _battle.Walk);
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(960, 540)]
    public void A_stick_jumps_to_the_press_measures_the_drag_in_canvas_units_and_returns(int width, int height)
    {
        Enter(ClientOptions.eJoystick.Dynamic);
        Screen.Resize(width, height);
        var scale = width / 1920f;
        _battle.Step();

        _battle.Press(_inLeftArea * scale);
        Assert.False(_battle.Walk.Held);
        _battle.MoveTo((_inLeftArea + new Vector2(0, 50)) * scale);
        AssertWalks(0, -0.5f);
        _battle.MoveTo((_inLeftArea + new Vector2(900, 0)) * scale);
        AssertWalks(-1, 0);

        _battle.Release();
        Assert.Equal((Vector3.Zero, false), _battle.Walk);
        Assert.Equal(_leftRest * scale, Vector2.Round(Hand.MiddleOf(Hand.Find("Walk/Middle"))));
    }

    [Fact]
    public void A_fixed_stick_answers_the_press_itself_and_the_right_one_aims()
    {
        Enter(ClientOptions.eJoystick.Fixed);
        _battle.Press(_leftRest + new Vector2(-30, 0));
        AssertWalks(0.3f, 0);
        _battle.Release();

        _battle.Press(new Vector2(1760, 400));
        Assert.True(_battle.Aim is { Held: true, Direction.Z: < -0.99f });
        Assert.False(_battle.Walk.Held);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(300)]
    public void An_aim_that_is_held_still_leaves_a_fallen_leader_and_goes_on_with_the_next(float drag)
    {
        Enter(ClientOptions.eJoystick.Fixed);
        CallSquad();
        _battle.Wait();
        _battle.Press(new Vector2(1760, 160 + drag));
        Assert.True(ShowsAim(Emri));

        _battle[Emri, UnitAttribute.HP] = 0;
        Actor.FindByID(Fenlo)!.SwitchLeader();
        _battle.Step();
        Assert.Equal((false, true), (ShowsAim(Emri), ShowsAim(Fenlo)));
        Assert.True(_battle.Aim.Direction.Z < 0);

        static bool ShowsAim(int keeper) => Actor.FindByID(keeper)!.SceneObject.Tree().First(part => part.Name == "EG_000050R").Active;
    }

    [Fact]
    public void Up_follows_a_camera_that_has_turned()
    {
        Enter(ClientOptions.eJoystick.Dynamic);
        Scenes.Find<CameraController>()!._Rotation = 90;
        Input.PressKey(Key.W);
        _battle.Step(2);

        AssertWalks(1, 0);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void The_leader_stops_when_the_focus_is_lost_or_the_stick_is_hidden(bool byKey, bool losesFocus)
    {
        Enter(ClientOptions.eJoystick.Fixed);
        if (byKey) Input.PressKey(Key.W);
        else _battle.Press(_inLeftArea);
        _battle.Step();
        Assert.True(_battle.Walk.Held);

        if (losesFocus) Application.SetFocus(false);
        else Hud._UIBattleJoystick.SetActive(false);
        _battle.Step();
        Assert.False(_battle.Walk.Held);
    }

    [Fact]
    public void A_key_that_is_let_go_behind_the_cards_does_not_walk_on_after_them()
    {
        Enter(ClientOptions.eJoystick.Dynamic);
        Input.PressKey(Key.W);
        _battle.ReachLevel(2);
        Input.ReleaseKey(Key.W);
        _battle.Click("WeaponItem1");

        Assert.False(_battle.Walk.Held);
    }

    [Fact]
    public void The_panel_with_one_stick_lies_below_the_hud_and_passes_its_direction_on()
    {
        Enter(ClientOptions.eJoystick.Dynamic);
        var heard = Vector3.Zero;
        UIManager.OpenUIPanel<UIJoystick>(UIJoystick.Address, panel => panel.SetDirectInputL((way, _) => heard = way));
        Input.PressKey(Key.S);
        _battle.StepUntil(() => heard.Z > 0.99f);

        Assert.Same(Hud, UIManager.GetTopPanel());
    }

    private void Enter(ClientOptions.eJoystick kind)
    {
        ClientOptions.Instance._Joystick = kind;
        _battle.Enter(101, 1);
    }

    private void AssertWalks(float x, float z)
    {
        Assert.True(_battle.Walk.Held);
        Assert.Equal(x, _battle.Walk.Direction.X, tolerance: 0.001);
        Assert.Equal(z, _battle.Walk.Direction.Z, tolerance: 0.001);
    }
}
