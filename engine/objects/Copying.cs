using System.Collections;

namespace LanternDrift.Engine;

/// <summary>
/// Copies trees of objects. A copy carries the <see cref="BoundAttribute"/> members and nothing else: no listeners, no
/// run-time state. References that lead into the tree lead to the copy's own parts afterwards.
/// </summary>
public static class Copying
{
    /// <summary>A copy under <paramref name="parent"/>, or at the scene's root, with the same local placement.</summary>
    public static SceneObject Copy(this SceneObject original, SceneObject? parent = null)
    {
        var copy = Dormant(original);
        copy.SetParent(parent);
        return copy;
    }

    /// <summary>Copies the component's whole object and returns the component's counterpart.</summary>
    public static T Copy<T>(this T original, SceneObject? parent = null) where T : Component
    {
        var copy = (T)Dormant(original.SceneObject, wanted: original);
        copy.SceneObject.SetParent(parent);
        return copy;
    }

    /// <summary>A copy that stands in no scene yet, so that none of its steps has run.</summary>
    internal static SceneObject Dormant(SceneObject original) => (SceneObject)Dormant(original, wanted: original);

    /// <summary>What a bound member of the copy gets where the original has <paramref name="value"/>.</summary>
    internal static object? CopyValue(object? value)
    {
        switch (value)
        {
            case null or string or ValueType:
                return value;
            case EngineObject reference:
                return reference.Twin ?? reference;
            case Array array:
                var items = (Array)array.Clone();
                for (var i = 0; i < array.Length; i++)
                    items.SetValue(CopyValue(array.GetValue(i)), i);
                return items;
            case IList list when BoundMembers.ItemType(list.GetType()) is not null:
                var entries = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var entry in list)
                    entries.Add(CopyValue(entry));
                return entries;
        }

        // A class with bound members is a record of settings. Everything else, an asset for one, is shared.
        var members = BoundMembers.Of(value.GetType());
        if (members.All.Count == 0) return value;
        var record = Activator.CreateInstance(value.GetType(), nonPublic: true)!;
        members.Copy(value, record);
        return record;
    }

    private static EngineObject Dormant(SceneObject original, EngineObject wanted)
    {
        var originals = new List<EngineObject>();
        try
        {
            MakeTwins(original, null, originals);
            foreach (var each in originals)
                BoundMembers.Of(each.GetType()).Copy(each, each.Twin!);

            return wanted.Twin ?? throw new InvalidOperationException($"{wanted} is destroyed and can't be copied.");
        }
        finally
        {
            foreach (var each in originals)
                each.Twin = null;
        }
    }

    private static void MakeTwins(SceneObject original, SceneObject? parent, List<EngineObject> originals)
    {
        var twin = SceneObject.Dormant(parent);
        original.Twin = twin;
        originals.Add(original);
        for (var i = 0; i < original.Components.Count; i++)
        {
            var component = original.Components[i];
            component.Twin = twin.AddAsleep(component.GetType());
            originals.Add(component);
        }

        for (var i = 0; i < original.Children.Count; i++)
            MakeTwins(original.Children[i], twin, originals);
    }
}
