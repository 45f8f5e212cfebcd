using static LanternDrift.Client.Sdk.TSLLanguage;

namespace LanternDrift.Client.Sdk;

/// <summary>The SDK's languages, each named by its code.</summary>
public enum TSLLanguage
{
    zh_CN, zh_TW, de, ar, en, es_CO, es_ES, fil, fr, id, it, ja, ko, ms, pt, ru, th, tr, vi, uk, cs, ro, pl, nl,
    fa, da, bg, hu, no, el, sv, sk, fi, ur, sa, af, be, eu, ca, et, fo, he, IS, lv, lt, sl, hr,
}

public sealed class TSLLanguageProvider(TSLLanguage language)
{
    // Ten to a line.
    private static readonly TSLLanguage[] _bySystemLanguage =
    [
        af, ar, eu, be, bg, ca, zh_CN, cs, da, nl,
        en, et, fo, fi, fr, de, el, he, hu, IS,
        id, it, ja, ko, lv, lt, no, pl, pt, ro,
        ru, hr, sk, sl, es_ES, sv, th, tr, uk, vi,
        zh_CN, zh_TW,
    ];

    public TSLLanguageProvider(int systemLanguage) : this(Transform(systemLanguage)) { }

    public static TSLLanguage Transform(int systemLanguage) =>
        (uint)systemLanguage < _bySystemLanguage.Length ? _bySystemLanguage[systemLanguage] : en;

    public TSLLanguage GetLanguage() => language;

    public string GetLanguageRegionCode() => language.ToString().Replace('_', '-');
}
