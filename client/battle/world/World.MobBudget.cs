namespace LanternDrift.Client;

// When the frame rate breaks down, the models of the farthest mobs are hidden until it has recovered.
public sealed partial class World
{
    private const float _limitFrameRate = 15;
    private const int _MobShowLimitStep = 10;
    private const int _MobShowLimitCountMin = 30;

    /// <summary>Seconds between two raises of the limit.</summary>
    private const float _mobShowLimitTimeMax = 2;

    private const float MeasuredSeconds = 1;
    private const int NoLimit = 0;

    private static float _mobShowLimitTime;
    private static int _frameCount;
    private static float _fpsTime;

    public static int _MobShowLimitCount { get; private set; }

    /// <summary>Shows the nearest mobs, one more than the limit says, and all of them at 0.</summary>
    public void SetMobShowLimit(int limitCount)
    {
        var mobs = Mob._Mobs;
        if (limitCount != NoLimit)
        {
            if (CameraController._Instance is not { SceneObject.Position: var pivot }) return;
            foreach (var entry in mobs)
                entry.disToPlayer = (entry.mob.SceneObject.Position - pivot).Level().LengthSquared();

            mobs.Sort(static (a, b) => a.disToPlayer.CompareTo(b.disToPlayer));
        }

        for (var i = 0; i < mobs.Count; i++)
            mobs[i].mob.ShowModel(limitCount == NoLimit || i <= limitCount);
    }

    private static void LowerMobShowLimit()
    {
        var shown = _MobShowLimitCount == NoLimit ? Mob._Mobs.Count : _MobShowLimitCount;
        _MobShowLimitCount = Math.Max(shown - _MobShowLimitStep, _MobShowLimitCountMin);
        _mobShowLimitTime = 0;
    }

    private static void RaiseMobShowLimit()
    {
        if (_MobShowLimitCount == NoLimit || _mobShowLimitTime < _mobShowLimitTimeMax) return;

        _MobShowLimitCount += _MobShowLimitStep;
        if (_MobShowLimitCount >= Mob._Mobs.Count) _MobShowLimitCount = NoLimit;
        _mobShowLimitTime = 0;
    }

    private static void MeasureFrameRate()
    {
        _mobShowLimitTime += Time.UnscaledDelta;
        _fpsTime += Time.UnscaledDelta;
        _frameCount++;
        if (_fpsTime < MeasuredSeconds) return;

        if (_frameCount / _fpsTime > _limitFrameRate) RaiseMobShowLimit();
        else LowerMobShowLimit();

        _frameCount = 0;
        _fpsTime = 0;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetMobShowLimit()
    {
        _MobShowLimitCount = NoLimit;
        _mobShowLimitTime = 0;
        _frameCount = 0;
        _fpsTime = 0;
    }

    private void UpdateMobShowLimit()
    {
        // No mob is drawn in a pause, so a slow panel says nothing about them.
        if (IsPause()) return;

        var wasLimited = _MobShowLimitCount != NoLimit;
        MeasureFrameRate();
        if (wasLimited || _MobShowLimitCount != NoLimit) SetMobShowLimit(_MobShowLimitCount);
    }
}
