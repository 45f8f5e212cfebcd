namespace LanternDrift.Client;

/// <summary>Moves an attached effect under the named object of the model that it was attached to.</summary>
public sealed class BindToBone : Component
{
    [Bound] private string _boneName = "";

    protected override void OnStart()
    {
        if (_boneName != "" && SceneObject.Parent is { } model && FindBone(model) is { } bone) SceneObject.SetParent(bone);
    }

    /// <summary>A direct child goes before anything deeper.</summary>
    private SceneObject? FindBone(SceneObject parent)
    {
        var children = parent.Children.Where(child => child != SceneObject).ToList();
        return children.Find(child => child.Name == _boneName) ?? children.Select(FindBone).FirstOrDefault(bone => bone is not null);
    }
}
