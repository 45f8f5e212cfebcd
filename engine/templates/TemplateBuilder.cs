using System.Collections;

namespace LanternDrift.Engine;

/// <summary>Builds the dormant tree that all instances of a template are copies of.</summary>
internal sealed class TemplateBuilder
{
    private readonly ComponentNames _names = ComponentNames.Current;
    private readonly List<(SceneObject Object, TemplateElement Element)> _objects = [];
    private readonly List<(Component Component, TemplateElement Element)> _writtenOut = [];

    public static SceneObject Build(TemplateElement root)
    {
        var builder = new TemplateBuilder();

        // The whole tree stands before any value is set, since values may name any part of it.
        var built = builder.AddObject(root, null);
        foreach (var (component, element) in builder._writtenOut)
            SetMembers(component, element, component.SceneObject);

        foreach (var (sceneObject, element) in builder._objects)
            SetValues(sceneObject, element);

        foreach (var (sceneObject, element) in builder._objects)
            BindAll(sceneObject, element);

        foreach (var (component, element) in builder._writtenOut)
            (component as IReadsElements)?.Read(element);

        foreach (var (sceneObject, element) in builder._objects)
            CheckFilled(sceneObject, element);

        return built;
    }

    private static bool IsForBuilder(TemplateValue value) => value.Name is "name" or "component" or "bind" or Expansion.OuterBind;

    private SceneObject AddObject(TemplateElement element, SceneObject? parent)
    {
        if (!element.IsObject) throw element.Origin.Error($"<{element.Name}> is a component and needs an object around it");

        var made = SceneObject.Dormant(parent);
        made.Name = element["name"] ?? element.Name;
        _objects.Add((made, element));

        AddNamedComponents(made, element);
        AddWrittenOutComponents(made, element);
        AddImpliedComponents(made, element);
        foreach (var child in element.Children.Where(child => child.IsObject))
            AddObject(child, made);

        return made;
    }

    /// <summary>The one of the element's own tag, and those in its "component" attribute.</summary>
    private void AddNamedComponents(SceneObject made, TemplateElement element)
    {
        if (element.Name is not ("object" or "scene")) made.Add(_names.Tagged(element.Name, element.Origin));
        foreach (var value in element.Values.Where(value => value.Name == "component"))
        {
            foreach (var name in TextLines.Words(value.Text))
                GetOrAdd(made, _names.Named(name, value.Origin));
        }
    }

    /// <summary>An element sets up the component that the object has anyway; a second one of its kind adds another.</summary>
    private void AddWrittenOutComponents(SceneObject made, TemplateElement element)
    {
        foreach (var child in element.Children.Where(child => !child.IsObject))
        {
            var type = _names.Named(child.Name, child.Origin);
            var present = made.Components
                .FirstOrDefault(each => each.GetType() == type && _writtenOut.All(other => other.Component != each));
            _writtenOut.Add((present ?? made.Add(type), child));
        }
    }

    private void AddImpliedComponents(SceneObject made, TemplateElement element)
    {
        foreach (var value in element.Values.Where(value => !IsForBuilder(value) && OwnerOf(made, value.Name) is null))
            made.Add(_names.ImpliedBy(value.Name) ?? throw Unknown(made, element, value));
    }

    private static Component GetOrAdd(SceneObject sceneObject, Type type) => sceneObject.Get(type) ?? sceneObject.Add(type);

    /// <summary>
    /// Who an attribute is for: the element's own widget, else the first component that has it, else the object.
    /// </summary>
    private static object? OwnerOf(SceneObject sceneObject, string attribute) =>
        sceneObject.Components.OrderBy(component => !component.GetType().IsDefined(typeof(TagAttribute), inherit: false))
            .Append<object>(sceneObject)
            .FirstOrDefault(owner => BoundMembers.Of(owner.GetType()).Find(attribute) is not null);

    private static ContentException Unknown(SceneObject sceneObject, TemplateElement element, TemplateValue value)
    {
        var known = sceneObject.Components.SelectMany(component => BoundMembers.Of(component.GetType()).All)
            .Select(member => member.Name);
        return value.Origin.Error(
            $"<{element.Name}> has no \"{value.Name}\". Its components have: {string.Join(", ", known.Distinct())}");
    }

    private static void SetValues(SceneObject sceneObject, TemplateElement element)
    {
        foreach (var value in element.Values.Where(value => !IsForBuilder(value)))
            Set(OwnerOf(sceneObject, value.Name)!, value, sceneObject);
    }

    /// <summary>
    /// Fills a component or a record from its element. An element inside is a record, or one more in a list of them.
    /// </summary>
    private static void SetMembers(object owner, TemplateElement element, SceneObject near)
    {
        foreach (var value in element.Values)
            Set(owner, value, near);

        if (owner is IReadsElements) return;

        foreach (var group in element.Children.GroupBy(child => child.Name))
        {
            var member = MemberOf(owner, group.Key, group.First().Origin);
            var itemType = BoundMembers.ItemType(member.Type);
            object?[] records = [.. group.Select(child => NewRecord(itemType ?? member.Type, child, near))];
            member.Set(owner, itemType is null ? records[^1] : TemplateValues.NewList(member.Type, records));
        }
    }

    public static object NewRecord(Type type, TemplateElement element, SceneObject near)
    {
        if (type.IsValueType || type.IsAssignableTo(typeof(EngineObject)) || BoundMembers.Of(type).All.Count == 0)
            throw element.Origin.Error(
                $"\"{element.Name}\" is written as an attribute; only a class with bound members takes an element");

        var record = Activator.CreateInstance(type, nonPublic: true)!;
        SetMembers(record, element, near);
        CheckFilled(record, element.Origin);
        return record;
    }

    private static void Set(object owner, TemplateValue value, SceneObject near)
    {
        var member = MemberOf(owner, value.Name, value.Origin);
        try
        {
            member.Set(owner, TemplateValues.Parse(member.Type, value, near));
        }
        catch (Exception exception) when (exception is ArgumentException or FormatException)
        {
            throw value.Origin.Error($"{value.Name}=\"{value.Text}\": {exception.Message}");
        }
    }

    private static BoundMember MemberOf(object owner, string name, Origin origin) =>
        BoundMembers.Of(owner.GetType()).Find(name)
            ?? throw origin.Error($"{owner.GetType().Name} has no bound member \"{name}\"");

    private static void BindAll(SceneObject sceneObject, TemplateElement element)
    {
        foreach (var value in element.Values.Where(value => value.Name is "bind" or Expansion.OuterBind))
        {
            var from = value.Name == "bind" ? sceneObject : sceneObject.Parent;
            foreach (var name in TextLines.Words(value.Text))
                Bind(sceneObject, name, from, value.Origin);
        }
    }

    private static void Bind(SceneObject bound, string name, SceneObject? from, Origin origin)
    {
        var (owner, member) = FindField(name, from)
            ?? throw origin.Error($"no component at or above here has a bound field \"{name}\"");
        var itemType = BoundMembers.ItemType(member.Type);
        var part = TemplateValues.PartOf(bound, itemType ?? member.Type)
            ?? throw origin.Error(
                $"{owner.GetType().Name}.{member.Name} needs a {(itemType ?? member.Type).Name}, which this object lacks");

        var before = member.Get(owner);
        if (itemType is not null)
            member.Set(owner, TemplateValues.NewList(member.Type, [.. (before as IEnumerable ?? Array.Empty<object>()), part]));
        else if (before is null) member.Set(owner, part);
        else throw origin.Error($"{owner.GetType().Name}.{member.Name} is bound twice");
    }

    /// <summary>The nearest component with that field. "UIHint._title" asks for the nearest of that class.</summary>
    private static (Component Owner, BoundMember Member)? FindField(string name, SceneObject? from)
    {
        var (className, field) = name.Split('.') is [var first, var second] ? (first, second) : (null, name);
        for (var scope = from; scope is not null; scope = scope.Parent)
        {
            foreach (var owner in scope.Components.Where(owner => className is null || owner.GetType().Name == className))
            {
                if (BoundMembers.Of(owner.GetType()).Find(field) is { CanRead: true } member) return (owner, member);
            }
        }

        return null;
    }

    private static void CheckFilled(SceneObject sceneObject, TemplateElement element)
    {
        foreach (var component in sceneObject.Components)
            CheckFilled(component, element.Origin);
    }

    private static void CheckFilled(object owner, Origin origin)
    {
        var empty = BoundMembers.Of(owner.GetType()).All
            .Where(member => member.CanRead && member.Get(owner) is null && member.IsRequired)
            .Select(member => member.Name).ToList();
        if (empty.Count > 0) throw origin.Error($"nothing is bound to {string.Join(", ", empty)} of {owner.GetType().Name}");
    }
}
