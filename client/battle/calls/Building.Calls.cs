/*
 * Declares a building's native calls, public so that other classes can make them too.
 */
namespace LanternDrift.Client;

public sealed partial class Building : NativeComponent
{
    public sealed class BindBuildingDataC : TNativeCacheFunction<Building, BindBuildingDataC, ulong>;

    public sealed class SetGridTransformC : TNativeCacheFunction<Building, SetGridTransformC, GridTransform>;
}
