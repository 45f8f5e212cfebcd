using System.Reflection;
using System.Reflection.Emit;
using System.Security.Cryptography;

namespace LanternDrift.Tests;

public sealed class HotfixTests
{
    private const string Point = "TryHotfix.Test";
    private const string Unpatched = "TryHotfix: not patch";
    private const string Injected = "HotfixManager: inject OK!!!";

    private static readonly ECDsa _key = ECDsa.Create(ECCurve.NamedCurves.nistP256);

    [Fact]
    public void Without_a_patch_nothing_is_said() => Assert.Empty(LinesAfterLoading(null));

    [Fact]
    public void A_signed_patch_replaces_the_body_for_this_run_only()
    {
        Assert.Equal([Injected, "patched"], LinesAfterLoading(Patch(Point).Sign(_key)));
        Assert.Equal([Injected, Unpatched], LinesAfterLoading(Patch().Sign(_key)));
    }

    [Theory]
    [InlineData("garbage", "no patch file")]
    [InlineData("no key", "no key is set")]
    [InlineData("foreign key", "signature")]
    [InlineData("changed byte", "signature")]
    [InlineData("other version", "another build")]
    [InlineData("other module", "another build")]
    [InlineData("one unknown point", "no patch point Nowhere")]
    public void A_bad_patch_is_refused_with_its_reason_and_changes_nothing(string flaw, string reason)
    {
        var file = flaw switch
        {
            "garbage" => new byte[200],
            "foreign key" => Patch(Point).Sign(ECDsa.Create(ECCurve.NamedCurves.nistP256)),
            "other version" => (Patch(Point) with { ClientVersion = "0.6.1.1" }).Sign(_key),
            "other module" => (Patch(Point) with { ModuleId = Guid.NewGuid() }).Sign(_key),
            "one unknown point" => Patch(Point, "Nowhere").Sign(_key),
            _ => Patch(Point).Sign(_key),
        };
        if (flaw == "changed byte") file[^100] ^= 1;

        var lines = LinesAfterLoading(file, withKey: flaw != "no key");
        Assert.Matches($@"^HotfixManager: not inject\[.*{reason}.*\]$", lines[0]);
        Assert.Equal([Unpatched], lines[1..]);
    }

    private static string[] LinesAfterLoading(byte[]? patch, bool withKey = true)
    {
        var content = TempFolder.WithContent();
        if (patch is not null) File.WriteAllBytes(content.Write(HotfixManager.Address, ""), patch);
        using var run = new CoreRun(content);
        if (withKey) Settings.Set("hotfix.public-key", Convert.ToBase64String(_key.ExportSubjectPublicKeyInfo()));
        new SceneObject().Add<HotfixManager>();
        LoadFileManager._IsDownloadFinish = true;
        var before = run.LogLines.Count;
        run.Step(2);
        return [.. run.LogLines.Skip(before).Select(line => line.Text)];
    }

    /// <summary>A real assembly, with a method that logs "patched" for each of the points.</summary>
    private static PatchFile Patch(params string[] points)
    {
        var assembly = new PersistedAssemblyBuilder(new AssemblyName("Patch"), typeof(object).Assembly);
        var type = assembly.DefineDynamicModule("Patch").DefineType("Bodies", TypeAttributes.Public);
        foreach (var point in points)
        {
            var method = type.DefineMethod(point, MethodAttributes.Public | MethodAttributes.Static, typeof(void), []);
            method.SetCustomAttribute(new CustomAttributeBuilder(typeof(PatchPointAttribute).GetConstructors()[0], [point]));
            var code = method.GetILGenerator();
            code.Emit(OpCodes.Ldstr, "patched");
            code.Emit(OpCodes.Ldnull);
            code.Emit(OpCodes.Call, typeof(Log).GetMethod(nameof(Log.Info))!);
            code.Emit(OpCodes.Ret);
        }

        type.CreateType();
        using var bytes = new MemoryStream();
        assembly.Save(bytes);
        return PatchFile.ForThisClient(bytes.ToArray());
    }
}
