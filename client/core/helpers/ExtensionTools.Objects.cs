namespace LanternDrift.Client;

public static partial class ExtensionTools
{
    /// <summary>Visits everything below the object, parents before their children.</summary>
    public static void ForEachChild(this SceneObject? obj, Action<SceneObject>? callback, bool includeParent = false)
    {
        if (callback is null || obj.IsNull()) return;
        if (includeParent) callback(obj);
        for (var i = 0; i < obj.Children.Count; i++)
            obj.Children[i].ForEachChild(callback, includeParent: true);
    }

    /// <summary>The same walk until the callback answers true. False when it has seen everything.</summary>
    public static bool ForEachChild(this SceneObject? obj, Func<SceneObject, bool>? callback, bool includeParent = false)
    {
        if (callback is null || obj.IsNull()) return true;
        if (includeParent && callback(obj)) return true;

        for (var i = 0; i < obj.Children.Count; i++)
        {
            if (obj.Children[i].ForEachChild(callback, includeParent: true)) return true;
        }

        return false;
    }

    /// <summary>The parent is empty at once, though the children live until the end of the frame.</summary>
    public static void DestroyAllChildren(this SceneObject parent)
    {
        while (parent.Children is [.., var last])
        {
            // Hidden first: a child of a hidden parent would otherwise wake up at the scene's root.
            last.Active = false;
            last.SetParent(null);
            last.Destroy();
        }
    }

    /// <summary>An active copy of the component's object under the parent, with the original's local placement.</summary>
    public static T AddCloneChild<T>(this SceneObject parent, T original) where T : Component
    {
        var copy = original.Copy(parent);
        copy.SceneObject.Active = true;
        return copy;
    }

    public static SceneObject AddCloneChild(this SceneObject parent, SceneObject original)
    {
        var copy = original.Copy(parent);
        copy.Active = true;
        return copy;
    }

    /// <summary>The view's content, without its children and scrolled to its start, for filling it anew.</summary>
    public static SceneObject Emptied(this ScrollView view)
    {
        view.Content.SceneObject.DestroyAllChildren();
        view.Offset = Vector2.Zero;
        return view.Content.SceneObject;
    }

    public static T GetOrAddComponent<T>(this SceneObject go) where T : Component => go.GetOrAdd<T>();

    public static void AddEvent(this PointerRelay eventTrigger, PointerEvent eventID, Action<Pointer> callback) =>
        eventTrigger.Add(eventID, callback);

    /// <summary>The callback replaces those that listen to this event.</summary>
    public static void SetEvent(this PointerRelay eventTrigger, PointerEvent eventID, Action<Pointer> callback)
    {
        eventTrigger.ClearListeners(eventID);
        eventTrigger.Add(eventID, callback);
    }
}
