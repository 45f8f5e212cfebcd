namespace LanternDrift.Client;

/// <summary>A component with shorthands for its placement. A scene object is its own transform.</summary>
public class CacheComponent : Component
{
    /// <summary>Null once the component is destroyed.</summary>
    public SceneObject? cacheSceneObject => IsDestroyed ? null : SceneObject;

    public SceneObject? cacheTransform => cacheSceneObject;

    /// <summary>A new object at its parent's origin.</summary>
    public static CacheComponent Create(SceneObject? parent, string? name = null) =>
        (name is null ? new SceneObject(parent: parent) : new SceneObject(name, parent)).Add<CacheComponent>();

    public static void RevertTransformState(SceneObject transform)
    {
        transform.LocalPosition = default;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }

    /// <summary>Where the target stands, seen from this object.</summary>
    public Vector3 getLocalPos(SceneObject target) => target == SceneObject ? Vector3.Zero : SceneObject.ToLocal(target.Position);

    public void revertPosition() => SceneObject.LocalPosition = Vector3.Zero;

    public void revertRotation() => SceneObject.LocalRotation = Quaternion.Identity;

    public void revertScale() => SceneObject.LocalScale = Vector3.One;

    public void revertTransformState() => RevertTransformState(SceneObject);
}
