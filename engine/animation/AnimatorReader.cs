/*
 * Turns an animator's authored elements into a graph, a list of targets and a list of behaviours.
 * Read makes one reader per call, declares the parameters and then reads layer after layer; each
 * layer reads its states, and each state its tracks, events, changes and behaviours. Names are
 * resolved on the way: parameters, states, targets and behaviours become positions in lists, and
 * AnimatorLayer indexes with the first three while it plays. The lists in the fields are shared by
 * all layers and only grow, so a number once given out stays valid.
 */
using System.Reflection;

namespace LanternDrift.Engine;

/// <summary>Reads the elements inside an animator's.</summary>
internal sealed class AnimatorReader(SceneObject owner)
{
    /// <summary>
    /// The position of a name is the parameter's number, which tests and track drivers store. A
    /// name that is declared twice resolves to its first position.
    /// </summary>
    private readonly List<string> _parameters = [];
    private readonly HashSet<string> _triggers = [];
    private readonly List<EngineObject> _targets = [];
    private readonly List<StateBehaviour> _behaviours = [];

    /// <summary>
    /// The results belong together: the graph holds positions in both arrays, so neither may be
    /// sorted or filtered afterwards.
    /// </summary>
    public static (AnimationGraph, EngineObject[], StateBehaviour[]) Read(TemplateElement element, SceneObject owner)
    {
        var reader = new AnimatorReader(owner);
        // Parameters come first, wherever they stand in the animator, because tracks and tests
        // look their names up while the layers are read.
        foreach (var declared in element.Children.Where(child => child.Name == "parameters"))
            reader.Declare(declared);

        // States that stand in the animator itself are its first layer.
        var own = element with { Children = [.. element.Children.Where(child => child.Name is not ("layer" or "parameters"))] };
        // Empty layers drop out before they are numbered. If the animator has no states of its
        // own, its first <layer> that has children is therefore number 0.
        var layers = element.Children.Where(child => child.Name == "layer").Prepend(own).Where(layer => layer.Children.Count > 0);
        // The array forces the reading here. Left lazy, the targets and behaviours below would be
        // copied before any layer had added to them.
        AnimationLayer[] read = [.. layers.Select(reader.ReadLayer)];
        var graph = new AnimationGraph([.. reader._parameters.Select(Animator.Id)], read);
        return (graph, [.. reader._targets], [.. reader._behaviours]);
    }

    private static void Allow(TemplateElement element, params string[] attributes)
    {
        if (element.Values.FirstOrDefault(value => !attributes.Contains(value.Name)) is { } stray)
            throw stray.Origin.Error($"<{element.Name}> has no \"{stray.Name}\", only {string.Join(", ", attributes)}");
    }

    private static IEnumerable<TemplateElement> All(TemplateElement parent, string name) =>
        parent.Children.Where(child => child.Name == name);

    /// <summary>
    /// A trigger goes into both collections: it needs a number like any other parameter, and the
    /// set tells ReadTest that it is to be cleared once it is used.
    /// </summary>
    private void Declare(TemplateElement element)
    {
        Allow(element, "triggers", "values");
        _triggers.UnionWith(TextLines.Words(element["triggers"] ?? ""));
        _parameters.AddRange(TextLines.Words($"{element["triggers"]} {element["values"]}"));
    }

    private AnimationLayer ReadLayer(TemplateElement layer, int number)
    {
        if (layer.Children.FirstOrDefault(child => child.Name is not ("state" or "go")) is { } stray)
            throw stray.Origin.Error($"an animator holds <parameters>, <layer>, <state> and <go>, not <{stray.Name}>");

        // The names are collected before any state is read, so a <go> may lead to a state that
        // stands further down. Their order is that of the layer's states, which makes an index
        // into one valid for the other.
        var names = All(layer, "state").Select(state => state.Required("name")).ToList();
        if (names.Count == 0) throw layer.Origin.Error("a layer needs a state");
        // Without a duplicate, FirstOrDefault gives an empty pair whose key is null, and the
        // pattern doesn't match.
        if (names.CountBy(name => name).FirstOrDefault(name => name.Value > 1).Key is { } twice)
            throw layer.Origin.Error($"a layer has one state \"{twice}\"; name the other differently");
        // A change without tests would hold in every frame, and AnimatorLayer tries these before
        // the state's own changes.
        if (All(layer, "go").FirstOrDefault(go => go["when"] is null) is { } always)
            throw always.Origin.Error("<go> outside a state needs \"when\"");
        return new AnimationLayer(
            [.. All(layer, "state").Select(state => ReadState(state, number, names))],
            [.. All(layer, "go").Select(go => ReadChange(go, names))]);
    }

    private AnimationState ReadState(TemplateElement state, int layer, List<string> names)
    {
        Allow(state, "name", "length", "loop");
        // Children that are no objects pass this check and are read as behaviours at the end of
        // the method.
        if (state.Children.FirstOrDefault(child => child.IsObject && child.Name is not ("track" or "event" or "go")) is { } stray)
            throw stray.Origin.Error($"a state holds <track>, <event>, <go> and behaviours, not <{stray.Name}>");

        var name = state.Required("name");
        AnimationTrack[] tracks = [.. All(state, "track").Select(ReadTrack)];
        // Without a written length the state lasts until its last track ends: tracks ending at 0.5
        // and 1.2 give 1.2. Without tracks it is 0.
        var length = Get(state, "length", tracks.Select(track => track.End).DefaultIfEmpty().Max());
        var loops = Get(state, "loop", false);
        // AnimatorLayer takes the time modulo the length, which gives no number for 0, and its
        // loop over due events would find the next round due without end.
        if (loops && length <= 0) throw state.Origin.Error("a state that loops needs a length");

        // Events are sorted because AnimatorLayer walks through them with a counter and waits for
        // the next one only. Events at the same time keep their written order.
        return new AnimationState(
            new AnimatorState(name, Animator.Id(name), length, layer),
            loops,
            tracks,
            [.. All(state, "event").Select(each => ReadEvent(each, length)).OrderBy(each => each.Time)],
            [.. All(state, "go").Select(go => ReadChange(go, names))],
            [.. state.Children.Where(child => !child.IsObject).Select(child => ReadBehaviour(child, name))]);
    }

    private AnimationTrack ReadTrack(TemplateElement track)
    {
        Allow(track, "target", "member", "keys", "ease", "by");
        var (holder, member) = FindMember(track);
        var ease = Get(track, "ease", Ease.Linear);
        var written = track.Required("keys").Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        KeyFrame[] keys = [.. written.Select(key => ReadKey(key, member.Type, ease, track.Origin))];
        // Equal times are allowed, only a step backwards is refused: "0: 1; 0.5: 2; 0.5: 3"
        // passes, "0.5: 2; 0: 1" throws.
        if (keys.Length == 0 || keys.Zip(keys.Skip(1)).Any(pair => pair.Second.Time < pair.First.Time))
            throw track.Origin.Error("a track needs keys in the order of their times");

        // -1 marks a track without a parameter. Once a state has come to rest, AnimatorLayer skips
        // such tracks and goes on applying the driven ones.
        var driver = track["by"] is { } parameter ? Parameter(parameter, track.Origin) : -1;
        return AnimationTrack.For(member, NumberOf(holder), driver, keys);
    }

    /// <summary>What a track moves, and the object or component that has it. "Class.member" leaves no choice.</summary>
    private (EngineObject Holder, BoundMember Member) FindMember(TemplateElement track)
    {
        var target = Get(track, "target", owner);
        var written = track.Required("member");
        var (className, name) = written.Split('.') is [var first, var second] ? (first, second) : (null, written);
        // Components are asked in their order and the object itself last, so the first holder with
        // the member wins. A class name must be that of the holder's own type; the name of a base
        // class doesn't match.
        foreach (var holder in target.Components.Append<EngineObject>(target))
        {
            if (className is not null && holder.GetType().Name != className) continue;
            if (BoundMembers.Of(holder.GetType()).Find(name) is { } member) return (holder, member);
        }

        throw track.Origin.Error($"{target.Name} has no bound member \"{written}\"");
    }

    /// <summary>"0.2: 1", "0.2 out: 1", or only the value.</summary>
    private KeyFrame ReadKey(string key, Type type, Ease ease, Origin origin)
    {
        // "0.2 out: 1" gives "0.2 out" and "1". A key without a colon has one part, which is the
        // value, and its time becomes 0.
        var parts = key.Split(':', 2, StringSplitOptions.TrimEntries);
        var value = TemplateValues.Parse(type, new TemplateValue("key", parts[^1], origin), owner);
        return (parts.Length == 1 ? ["0"] : TextLines.Words(parts[0])) switch
        {
            [var time] => new KeyFrame(Parse<float>(time, origin), value, ease),
            [var time, var own] => new KeyFrame(Parse<float>(time, origin), value, Parse<Ease>(own, origin)),
            _ => throw origin.Error($"\"{key}\" is no key: it reads \"time: value\""),
        };
    }

    /// <summary>
    /// Takes the first component with a public method of that name and a fitting number of
    /// parameters. The argument is converted to the parameter's type here, once, and every call of
    /// the event passes the same array.
    /// </summary>
    private ClipEvent ReadEvent(TemplateElement element, float length)
    {
        Allow(element, "time", "call", "with", "target");
        var name = element.Required("call");
        var argument = element.Values.FirstOrDefault(value => value.Name == "with");
        var target = Get(element, "target", owner);
        foreach (var component in target.Components)
        {
            // Only what the class offers to everybody, and nothing that every component has.
            var method = component.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public).FirstOrDefault(each =>
                each.Name == name && each.DeclaringType!.IsSubclassOf(typeof(Component))
                && each.GetParameters().Length == (argument is null ? 0 : 1));
            if (method is null) continue;

            object?[] arguments = argument is null
                ? []
                : [TemplateValues.Parse(method.GetParameters()[0].ParameterType, argument, owner)];
            // An event without a time comes at the end. A later time is pulled back to the length,
            // since a state that doesn't loop may be left there: with length 2, a time of 3
            // becomes 2.
            return new ClipEvent(MathF.Min(Get(element, "time", length), length), NumberOf(component), method, arguments);
        }

        throw element.Origin.Error($"no component of {target.Name} has a public method \"{name}\" that fits");
    }

    private StateChange ReadChange(TemplateElement go, List<string> names)
    {
        Allow(go, "to", "when", "at-end", "fade");
        var to = names.IndexOf(go.Required("to"));
        if (to < 0) throw go.Origin.Error($"this layer has no state \"{go["to"]}\"");

        var tests = (go["when"] ?? "").Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        // A <go> without tests waits for the state's end by default, while one with tests may be
        // taken as soon as they hold. With "at-end" set as well, both are needed.
        return new StateChange(
            to, [.. tests.Select(test => ReadTest(test, go.Origin))], Get(go, "at-end", tests.Length == 0), Get(go, "fade", 0f));
    }

    /// <summary>
    /// Only the bare name of a trigger makes a trigger test, whose value AnimatorLayer sets to 0
    /// when the change is taken. "not A" and comparisons leave the value as it is, even for a
    /// trigger.
    /// </summary>
    private ParameterTest ReadTest(string test, Origin origin) => TextLines.Words(test) switch
    {
        [var name] => new(Parameter(name, origin), _triggers.Contains(name), "!=", 0),
        ["not", var name] => new(Parameter(name, origin), false, "=", 0),
        [var name, var comparison and ("=" or "!=" or "above" or "below"), var value] =>
            new(Parameter(name, origin), false, comparison, Parse<float>(value, origin)),
        _ => throw origin.Error($"\"{test}\" is none of: A, not A, A = 1, A != 1, A above 1, A below 1"),
    };

    /// <summary>
    /// Returns the behaviour's position in the list that all layers share, so the numbers run on
    /// from state to state and don't start again at 0.
    /// </summary>
    private int ReadBehaviour(TemplateElement element, string state)
    {
        var type = GameTypes.All.FirstOrDefault(type => type.Name == element.Name && type.IsSubclassOf(typeof(StateBehaviour)))
            ?? throw element.Origin.Error($"there is no state behaviour \"{element.Name}\"");
        var behaviour = (StateBehaviour)TemplateBuilder.NewRecord(type, element, owner);
        behaviour.StateName = state;
        _behaviours.Add(behaviour);
        return _behaviours.Count - 1;
    }

    private int Parameter(string name, Origin origin) =>
        _parameters.IndexOf(name) is >= 0 and var index ? index : throw origin.Error($"\"{name}\" is not among the <parameters>");

    /// <summary>
    /// An object that several tracks or events use is listed once and keeps its first number.
    /// </summary>
    private int NumberOf(EngineObject target)
    {
        if (!_targets.Contains(target)) _targets.Add(target);
        return _targets.IndexOf(target);
    }

    /// <summary>
    /// If an attribute occurs more than once, the last one counts. The fallback is returned as it
    /// is, without parsing.
    /// </summary>
    private T Get<T>(TemplateElement element, string attribute, T fallback) =>
        element.Values.LastOrDefault(value => value.Name == attribute) is { } value
            ? (T)TemplateValues.Parse(typeof(T), value, owner)!
            : fallback;

    /// <summary>
    /// For a piece of a longer attribute, such as the time in a key. The origin of the whole is
    /// passed along so that an error can still name a place.
    /// </summary>
    private T Parse<T>(string text, Origin origin) =>
        (T)TemplateValues.Parse(typeof(T), new TemplateValue("value", text, origin), owner)!;
}
