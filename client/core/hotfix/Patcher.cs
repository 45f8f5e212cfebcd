using System.Reflection;
using System.Runtime.Loader;
using System.Security.Cryptography;

namespace LanternDrift.Client;

/// <summary>
/// Pairs by name what can be patched with what patches it. In the client it marks a static delegate field that holds a
/// method's body; in a patch, the static method that takes that body's place.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Method)]
public sealed class PatchPointAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>Applies signed patches. Only what was marked with <see cref="PatchPointAttribute"/> beforehand can change.</summary>
public static class Patcher
{
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Dictionary<FieldInfo, object?> _compiledBodies = [];

    /// <summary>Applies all of the patch, or throws with the reason and changes nothing.</summary>
    /// <param name="checkVersion">Refuses a patch that was built against another build of the client.</param>
    public static void Load(Stream stream, bool checkVersion)
    {
        using var bytes = new MemoryStream();
        stream.CopyTo(bytes);
        using var key = TrustedKey();
        var patch = PatchFile.Open(bytes.ToArray(), key);
        if (checkVersion && patch != PatchFile.ForThisClient(patch.Payload))
            throw new InvalidDataException($"it is for another build, of version {patch.ClientVersion}");

        var payload = new AssemblyLoadContext("Patch", isCollectible: true).LoadFromStream(new MemoryStream(patch.Payload));
        foreach (var (point, body) in NewBodies(payload))
        {
            _compiledBodies.TryAdd(point, point.GetValue(null));
            point.SetValue(null, body);
        }
    }

    private static ECDsa TrustedKey()
    {
        var setting = Settings.Get("hotfix.public-key");
        if (setting == "") throw new InvalidOperationException("no key is set that could vouch for it");
        var key = ECDsa.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(setting), out _);
        return key;
    }

    private static List<(FieldInfo Point, Delegate Body)> NewBodies(Assembly payload)
    {
        var points = Marked(GameTypes.All.SelectMany(type => type.GetFields(Statics))).ToDictionary();
        var bodies = new List<(FieldInfo, Delegate)>();
        foreach (var (name, method) in Marked(payload.GetTypes().SelectMany(type => type.GetMethods(Statics))))
        {
            var point = points.GetValueOrDefault(name) ?? throw new InvalidDataException($"there is no patch point {name}");
            var body = Delegate.CreateDelegate(point.FieldType, method, throwOnBindFailure: false);
            bodies.Add((point, body ?? throw new InvalidDataException($"{method.Name} doesn't fit the patch point {name}")));
        }

        return bodies;
    }

    private static IEnumerable<(string Name, T Member)> Marked<T>(IEnumerable<T> members) where T : MemberInfo =>
        from member in members
        let mark = member.GetCustomAttribute<PatchPointAttribute>()
        where mark is not null
        select (mark.Name, member);

    [RunHook(RunMoment.AfterQuit)]
    private static void Undo()
    {
        foreach (var (point, body) in _compiledBodies)
            point.SetValue(null, body);

        _compiledBodies.Clear();
    }
}
