/*
 * Shows one keeper's small icon; an id without actor data leaves the image as it was, though the
 * object still becomes active.
 */
namespace LanternDrift.Client;

/// <summary>One face in a <see cref="UIWorld_Team"/>.</summary>
public sealed class UIWorld_TeamMember : Component
{
    [Bound] private Image _icon = null!;

    public void Setup(int actorID)
    {
        SceneObject.Active = true;
        if (GameDataManager.GetData<CDatasetActorData>(actorID) is { } actor)
            UITools.SetRawImage(_icon, actor.SmallIcon, hideWhenFailed: true);
    }
}
