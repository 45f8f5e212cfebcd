using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

public sealed partial class World
{
    /// <summary>Shades the ground of the open scene finely, or as the root object says for the lower levels.</summary>
    public static void UpdateTerrainMaterial(bool prePixelNormal)
    {
        if (MainSystem.Instance is not { } root) return;
        foreach (var terrain in Scenes.FindAll<PlaceView>())
            terrain.Shading = prePixelNormal ? root._terrainMaterialHigh : root._terrainMaterialLow;
    }
}
