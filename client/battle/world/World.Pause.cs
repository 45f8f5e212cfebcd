namespace LanternDrift.Client;

// The one pause of a battle. Cards, panels, tutorials and dialogues each hold it once, in any order.
public sealed partial class World
{
    private static int _pauseCounter;

    public static bool IsPause() => _pauseCounter > 0;

    /// <summary>Counts: the battle goes on when the last holder has released it. The first holder decides on the blur.</summary>
    public static void SetPause(bool pause, bool blur)
    {
        if (pause)
        {
            if (_pauseCounter == 0) SetSystemPause(true, blur);
            _pauseCounter++;
        }
        else if (_pauseCounter > 0)
        {
            if (_pauseCounter == 1) SetSystemPause(false, false);
            _pauseCounter--;
        }
    }

    /// <summary>Stops or resumes everything, whatever the counter says.</summary>
    public static void SetSystemPause(bool pause, bool blur)
    {
        if (Instance is { } world) PauseC.Do(world, pause ? 1 : 0);
        CameraController.SetStop(pause);
        UIManager.SetBlur3D(pause && blur);
        FXFlyToPlayer._Pause = pause;
        Mob._EnableAnimator = !pause;
        Actor.EnableAnimator(!pause);
        Time.IsWorldStopped = pause;
    }

    // A new world does this too: a sweep whose reply was lost may still hold a pause from the lobby.
    [RunHook(RunMoment.AfterQuit)]
    private static void ResetPause()
    {
        _pauseCounter = 0;
        SetSystemPause(false, false);
    }

    /// <summary>Ends a pause that this world took. One that ends after the world must not touch the next battle's.</summary>
    private void Resume()
    {
        if (Instance == this) SetPause(false, false);
    }
}
