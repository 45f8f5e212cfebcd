namespace LanternDrift.Client;

// The one member whom the camera follows and the sticks steer.
public sealed partial class Actor
{
    private const int NewLeaderEffect = 1004;

    /// <summary>From this length of the right stick on, the whole squad aims.</summary>
    private const float SquadAimLength = 0.9f;

    public static Actor? MyActor { get; private set; }

    /// <summary>Finds the leader that the simulation has chosen by itself.</summary>
    public static void UpdateLeaderStatus()
    {
        foreach (var actor in _actors.Values)
        {
            if (actor.SetLeader()) return;
        }
    }

    public void SwitchLeader()
    {
        if (MyActor == this) return;
        SwitchLeaderC.Do(this);
        SetLeader();
    }

    /// <summary>Takes camera and sticks, if the simulation has this member as the leader.</summary>
    public bool SetLeader()
    {
        if (CameraController._Instance is not { } rig || IsPlayerControlC.DoOut(this).v0 < 1) return false;

        MyActor?.ShowLeaderMarks(false);
        MyActor = this;
        ShowLeaderMarks(true);

        rig._SmoothFollow = true;
        rig._TargetFollow = _cameraTarget;

        if (UIBattle.Instance?._UIBattleJoystick is { } sticks)
        {
            sticks.SetDirectInputL(OnJoystickMove);
            sticks.SetDirectInputR(OnJoystickRotate);
        }

        if (_animator is not null) World.CreateFX(NewLeaderEffect, _animator.SceneObject, autoDestory: true);
        return true;
    }

    public void OnJoystickMove(Vector3 dir, bool moving) => SetMoveDirC.Do(this, dir, moving ? 1 : 0);

    public void OnJoystickRotate(Vector3 dir, bool rotating)
    {
        var wholeSquad = dir.Length() >= SquadAimLength;
        foreach (var actor in _actors.Values)
        {
            var aims = rotating && (wholeSquad ? !actor._dead : actor == this);
            SetRotateDirC.Do(actor, dir, aims ? 1 : 0);
            actor._aimFX?.Active = aims;
        }
    }

    private void ShowLeaderMarks(bool show)
    {
        _fxHP?.Setup(show);
        _circleFX?.Active = show;
    }
}
