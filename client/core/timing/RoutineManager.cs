using System.Collections;

namespace LanternDrift.Client;

/// <summary>Runs routines that must outlive the object, or the scene, that started them.</summary>
public static class RoutineManager
{
    private static RoutineManagerBehaviour? _RoutineManagerBehaviour;

    private static RoutineManagerBehaviour Host => _RoutineManagerBehaviour.IsNotNull()
        ? _RoutineManagerBehaviour
        : _RoutineManagerBehaviour = new SceneObject("RoutineManager") { SurvivesScenes = true }.Add<RoutineManagerBehaviour>();

    public static Routine DoRoutine(IEnumerator routine) => Host.StartRoutine(routine);

    /// <summary>Takes effect with the host's next frame step. Until then the routine may still advance.</summary>
    public static void StopRoutine(Routine routine) => Host.StopRoutine(routine);
}

public sealed class RoutineManagerBehaviour : Component
{
    private readonly List<Routine> stopRoutines = [];

    public void StopRoutine(Routine routine) => stopRoutines.Add(routine);

    public void ClearStop()
    {
        foreach (var routine in stopRoutines)
            routine.Stop();

        stopRoutines.Clear();
    }

    protected override void OnUpdate() => ClearStop();

    protected override void OnDestroy() => ClearStop();
}
