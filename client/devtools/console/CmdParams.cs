using System.Globalization;

namespace LanternDrift.Client;

/// <summary>What was typed behind a command's key, cut at the commas. A piece that is missing or no number reads as 0.</summary>
public sealed class CmdParams(string[]? pieces = null)
{
    private readonly string[]? _CmdParams = pieces;

    /// <summary>A command that is typed alone has one empty piece.</summary>
    public int Length => _CmdParams?.Length ?? 0;

    public string Get(int index) => _CmdParams?.ElementAtOrDefault(index) ?? "";

    public int ToInt(int index) => Number<int>(index);

    public long ToLong(int index) => Number<long>(index);

    public float ToFloat(int index) => Number<float>(index);

    public double ToDouble(int index) => Number<double>(index);

    private T Number<T>(int index) where T : struct, INumber<T> =>
        T.TryParse(Get(index), CultureInfo.InvariantCulture, out var number) ? number : T.Zero;
}
