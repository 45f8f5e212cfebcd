using System.Collections;
using System.Reflection;

namespace LanternDrift.Client;

/// <summary>Finds the state managers, starts them one a frame, and has them reset and ask anew after each login.</summary>
[MonoSingleton]
public sealed class LogicManager : Component
{
    private const BindingFlags PublicStatic = BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    private static readonly Dictionary<Type, ILogicBase> _made = [];

    private ILogicBase[] _logicPool = [];

    /// <summary>There from the start-up until the game quits.</summary>
    public static LogicManager Instance { get; private set; } = null!;

    public void ResetLogicData() => ForEach(static manager => manager.ResetLogicData());

    public void ResetAccountData() => ForEach(static manager => manager.ResetAccountData());

    public void RequestNetMsg() => ForEach(static manager => manager.RequestNetMsg());

    internal static T InstanceOf<T>() where T : ILogicBase, new()
    {
        if (!_made.TryGetValue(typeof(T), out var manager)) _made[typeof(T)] = manager = new T();
        return (T)manager;
    }

    internal void Initial(IEnumerable<Type> types)
    {
        _logicPool =
        [
            .. types
                .Where(type => type is { IsAbstract: false, ContainsGenericParameters: false })
                .Where(type => type.IsAssignableTo(typeof(ILogicBase)))
                .Select(type => type.GetProperty(nameof(Instance), PublicStatic)?.GetValue(null))
                .OfType<ILogicBase>()
                .Distinct()
                .OrderByDescending(manager => manager.InitPriority()),
        ];
        StartRoutine(InitialLogic(_logicPool));
    }

    protected override void OnCreate()
    {
        Instance = this;
        Initial(GameTypes.All);
    }

    protected override void OnUpdate() => ForEach(static manager => manager.Update());

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null!;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _made.Clear();

    private IEnumerator InitialLogic(ILogicBase[] managers)
    {
        foreach (var manager in managers)
        {
            // As a routine of its own, so that a failure in it doesn't keep the other managers from starting.
            Routine? setUp = null;
            Log.Guarded(() => setUp = manager.Init() is { } steps ? StartRoutine(steps) : null);
            yield return setUp;
        }
    }

    private void ForEach(Action<ILogicBase> step)
    {
        foreach (var manager in _logicPool)
        {
            try
            {
                step(manager);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, manager);
            }
        }
    }
}
