using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

public sealed partial class World
{
    private static bool _terrainPrePixelNormal = true;

    private readonly List<(PlaceView Terrain, GroundShading Own)> _terrainCache = [];

    /// <summary>
    /// Shades the ground as its scene says, or as the root object says for the lower levels. Later worlds follow.
    /// </summary>
    public static void UpdateTerrainMaterial(bool prePixelNormal)
    {
        _terrainPrePixelNormal = prePixelNormal;
        if (Instance is not { _blockRoot: { } scenery, _terrainCache: var cache }) return;

        if (cache.Count == 0)
            cache.AddRange(scenery.GetAllInChildren<PlaceView>(includeInactive: true).Select(place => (place, place.Shading)));

        var low = MainSystem.Instance?._terrainMaterialLow ?? GroundShading.Simple;
        foreach (var (terrain, own) in cache)
            terrain.Shading = prePixelNormal ? own : low;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetTerrainMaterial() => _terrainPrePixelNormal = true;
}
