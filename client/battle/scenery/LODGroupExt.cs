using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Questions about levels of detail. A relative height is a share of the picture's.</summary>
public static class LODGroupExt
{
    /// <summary>The level that the group's size in the picture asks for. Without a camera the main one counts.</summary>
    public static int GetVisibleLOD(DetailLevels group, Camera? camera = null)
    {
        if ((camera ?? Camera.Main) is not { } eye) return GetMaxLOD(group);

        var height = GetRelativeHeight(group, eye);
        var level = Array.FindIndex(group.Heights, least => least <= height);
        return level >= 0 ? level : GetMaxLOD(group);
    }

    /// <summary>The group at or above the object, if one of its levels shows the object.</summary>
    public static DetailLevels? GetParentLODGroupComponent(SceneObject obj) =>
        GetLODid(obj) >= 0 ? obj.GetInParents<DetailLevels>() : null;

    public static SceneObject? GetParentLODGroupSceneObject(SceneObject obj) => GetParentLODGroupComponent(obj)?.SceneObject;

    /// <summary>The first level that shows the object, or -1.</summary>
    public static int GetLODid(SceneObject obj)
    {
        if (obj.GetInParents<DetailLevels>() is not { } group || obj.Get<Drawable>() is not { } drawable) return -1;

        for (var level = 0; level < group.Heights.Length; level++)
        {
            if (group.PartsOf(level).Contains(drawable)) return level;
        }

        return -1;
    }

    public static float GetRelativeHeight(DetailLevels group, Camera camera)
    {
        var distance = Vector3.Distance(group.SceneObject.ToWorld(group.Middle), camera.SceneObject.Position);
        return DistanceToRelativeHeight(camera, distance / DetailLevels.Bias, GetWorldSpaceSize(group));
    }

    public static int GetMaxLOD(DetailLevels group) => group.Heights.Length - 1;

    public static float GetWorldSpaceSize(DetailLevels group) => GetWorldSpaceScale(group.SceneObject) * group.Size;

    /// <summary>The largest of the object's three scales in the world.</summary>
    public static float GetWorldSpaceScale(SceneObject obj)
    {
        var world = obj.WorldMatrix;
        return MathF.Max(world.X.Length(), MathF.Max(world.Y.Length(), world.Z.Length()));
    }

    public static float DistanceToRelativeHeight(Camera camera, float distance, float size)
    {
        if (camera.ParallelSize > 0) return size / 2 / camera.ParallelSize;
        return size / 2 / (MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2) * distance);
    }
}
