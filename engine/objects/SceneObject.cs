namespace LanternDrift.Engine;

/// <summary>A named node of the scene's tree: children in order, a placement, and components that give it behaviour.</summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<SceneObject> _children = [];
    private bool _active = true;
    private bool _leaving;

    // Neither under a parent nor among the scene's roots, an object is dormant: a template, or a copy in the making.
    private bool _isSceneRoot;

    public SceneObject(string name = "Object", SceneObject? parent = null)
    {
        Name = name;
        SetParent(parent);
    }

    private SceneObject() => Name = "Object";

    [Bound] public string Name { get; set; }

    /// <summary>0 to 31. Cameras and rays choose objects by it.</summary>
    [Bound] public int Layer { get; set; }

    /// <summary>The object's own flag. It may still be hidden by a parent: see <see cref="IsActiveInHierarchy"/>.</summary>
    [Bound]
    public bool Active
    {
        get => _active;
        set
        {
            _active = value;
            RefreshActivity();
        }
    }

    public bool IsActiveInHierarchy { get; private set; }

    /// <summary>A root with this mark outlives a change of scene.</summary>
    public bool SurvivesScenes { get; set; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    /// <summary>The place among the parent's children. Setting it moves the object; a number past the end means last.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings) return;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    private List<SceneObject>? Siblings => Parent?._children ?? (_isSceneRoot ? Scenes.RootList : null);

    public void MoveToLast() => SiblingIndex = int.MaxValue;

    /// <summary>Makes this the last child of <paramref name="parent"/>, or a root of the scene when there is none.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlacement = false)
    {
        if (IsDestroyed) return;
        if (parent.IsNull()) parent = null;
        if (parent == Parent && Siblings is not null) return;
        if (parent is not null && parent.IsInside(this))
            throw new ArgumentException($"{this} can't become a child of {parent}, which is inside it.", nameof(parent));

        var world = keepWorldPlacement ? WorldMatrix : default;
        Attach(parent);
        if (keepWorldPlacement) PlaceAt(world);
        RefreshActivity();
    }

    /// <summary>Whether the bit of its layer is among those set.</summary>
    public bool IsOnAny(int layers) => (layers & 1 << Layer) != 0;

    /// <summary>True for the object itself and for everything below it.</summary>
    public bool IsInside(SceneObject ancestor) => this == ancestor || (Parent?.IsInside(ancestor) ?? false);

    /// <summary>The descendant at a path of names such as "Background/Mark", active or not.</summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in _children)
        {
            if (name.SequenceEqual(child.Name) && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>This object and everything below it, parents first.</summary>
    public IEnumerable<SceneObject> Tree() => _children.SelectMany(child => child.Tree()).Prepend(this);

    /// <summary>Destroys the object with all below it at the end of the frame. Until then it can still be found.</summary>
    public void Destroy() => GameLoop.RemoveAtEndOfFrame(this);

    public void Destroy(float afterSeconds) => GameLoop.RemoveAfter(this, afterSeconds);

    /// <summary>Destroys inside the call. Whoever is walking over its parent's children will stumble.</summary>
    public void DestroyNow()
    {
        if (_leaving) return;
        _leaving = true;
        RefreshActivity();

        // Last made, first destroyed: what came later may lean on what came earlier.
        foreach (var component in _components.ToArray().Reverse())
            component.Remove();

        foreach (var child in _children.ToArray())
            child.DestroyNow();

        Siblings?.Remove(this);
        Parent = null;
        _isSceneRoot = false;
        IsDestroyed = true;
    }

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";

    internal static SceneObject Dormant(SceneObject? parent)
    {
        var made = new SceneObject { Parent = parent };
        parent?._children.Add(made);
        return made;
    }

    /// <summary>Hangs the object into the tree without running any step yet.</summary>
    internal void Attach(SceneObject? parent)
    {
        Siblings?.Remove(this);
        Parent = parent;
        _isSceneRoot = parent is null;
        Siblings!.Add(this);
        Moved();
    }

    internal void RefreshActivity()
    {
        // All flags first, so that every step sees the whole tree as it will be.
        if (SpreadActivity()) RunActivitySteps();
    }

    private bool SpreadActivity()
    {
        var active = _active && !_leaving && (Parent?.IsActiveInHierarchy ?? _isSceneRoot);
        if (active == IsActiveInHierarchy) return false;
        IsActiveInHierarchy = active;
        foreach (var child in _children)
            child.SpreadActivity();

        return true;
    }

    private void RunActivitySteps()
    {
        for (var i = 0; i < _components.Count; i++)
            _components[i].Refresh();

        for (var i = 0; i < _children.Count;)
        {
            // A step may move its object away or to another place; its follower has then slid into this one.
            var child = _children[i];
            child.RunActivitySteps();
            if (i < _children.Count && _children[i] == child) i++;
        }
    }
}
