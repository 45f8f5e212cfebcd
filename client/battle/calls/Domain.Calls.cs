/*
 * Declares a domain's native calls, private to the class, and the public struct that its set-up
 * passes.
 */
namespace LanternDrift.Client;

public sealed partial class Domain : NativeComponent
{
    /// <summary>The array holds the collision data as signed bytes.</summary>
    private sealed class SetupC : TNativeCacheFunction<Domain, SetupC, SetupData, NArray>;

    private sealed class GetGridByPosC : TNativeCacheFunction<Domain, GetGridByPosC, Vector3, GridPosition>;

    private sealed class ShowTileBlockC : TNativeCacheFunction<Domain, ShowTileBlockC>;

    /// <summary>
    /// Fields lie in memory in the order declared, so moving or retyping one changes the layout
    /// that is handed over.
    /// </summary>
    public struct SetupData
    {
        public Vector3 centerPos;
        public float rotY;
        public float gridSize;
        public int gridCountX;
        public int gridCountY;
    }
}
