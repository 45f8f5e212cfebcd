namespace LanternDrift.Client;

/// <summary>
/// Runs a callback after seconds of scaled time (a float) or after frames (an int). The first one that is made serves
/// the whole game; one on another object waits while that is hidden and ends with it.
/// </summary>
[MonoSingleton(10)]
public sealed class DelayAction : Component
{
    private static DelayAction? _instance;

    private readonly List<ActionData> _actions = [];

    private static DelayAction Global => _instance ?? throw new InvalidOperationException("There is no global DelayAction.");

    /// <param name="onUpdate">Gets the frame's time in every frame of the wait.</param>
    public static void Add(float delayTime, Action? onFinish, Action<float>? onUpdate = null)
    {
        if (onFinish is not null) Global.Append(new TimeAction(delayTime, onFinish, onUpdate));
    }

    public static void Add(SceneObject obj, float delayTime, Action? onFinish, Action<float>? onUpdate = null)
    {
        if (onFinish is not null) obj.GetOrAdd<DelayAction>().Append(new TimeAction(delayTime, onFinish, onUpdate));
    }

    /// <summary>Waits that many passes and finishes in the next. The first pass may still lie in this frame.</summary>
    public static void Add(int delayFrame, Action? onFinish, Action<float>? onUpdate = null)
    {
        if (onFinish is not null) Global.Append(new FrameAction(delayFrame, onFinish, onUpdate));
    }

    public static void Add(SceneObject obj, int delayFrame, Action? onFinish, Action<float>? onUpdate = null)
    {
        if (onFinish is not null) obj.GetOrAdd<DelayAction>().Append(new FrameAction(delayFrame, onFinish, onUpdate));
    }

    /// <summary>Drops the object's pending actions without finishing them.</summary>
    public static void RemoveAllAction(SceneObject obj) =>
        obj.Get<DelayAction>()?._actions.ForEach(static action => action.end = true);

    protected override void OnCreate() => _instance ??= this;

    protected override void OnUpdate()
    {
        // What a callback adds waits for the next frame.
        var count = _actions.Count;
        for (var i = 0; i < count; i++)
        {
            try
            {
                if (!_actions[i].end) _actions[i].Update(Time.Delta);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, this);
            }
        }

        _actions.RemoveAll(static action => action.end);
        Enabled = _actions.Count > 0;
    }

    protected override void OnDestroy()
    {
        if (_instance == this) _instance = null;
    }

    private void Append(ActionData action)
    {
        _actions.Add(action);
        Enabled = true;
    }

    private abstract class ActionData(Action onFinish, Action<float>? onUpdate)
    {
        public bool end;

        public void Update(float deltaTime)
        {
            end = !KeepsWaiting(deltaTime);
            if (end) onFinish();
            else onUpdate?.Invoke(deltaTime);
        }

        protected abstract bool KeepsWaiting(float deltaTime);
    }

    private sealed class TimeAction(float timeMax, Action onFinish, Action<float>? onUpdate) : ActionData(onFinish, onUpdate)
    {
        private float time;

        protected override bool KeepsWaiting(float deltaTime)
        {
            if (time >= timeMax) return false;
            time += deltaTime;
            return true;
        }
    }

    private sealed class FrameAction(int frameMax, Action onFinish, Action<float>? onUpdate) : ActionData(onFinish, onUpdate)
    {
        private int frame;

        protected override bool KeepsWaiting(float deltaTime) => frame++ < frameMax;
    }
}
