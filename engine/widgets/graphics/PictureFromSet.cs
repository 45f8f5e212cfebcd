namespace LanternDrift.Engine;

/// <summary>Gives the image on its object a picture out of a set, as soon as somebody provides that set.</summary>
[Needs(typeof(Image))]
public sealed class PictureFromSet : Component
{
    [Bound("set")] private string _set = null!;
    [Bound("entry")] private string _entry = null!;

    protected override void OnCreate() => PictureSet.Ask(_set, set =>
    {
        if (IsDestroyed) return;
        if (set.Find(_entry) is { } picture) SceneObject.Get<Image>()!.Picture = picture;
        else Log.Warn($"The picture set {_set} has no \"{_entry}\".", this);
    });
}
