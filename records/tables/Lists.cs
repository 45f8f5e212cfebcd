/*
 * Read-only lists of ints, floats and texts that fit into a record as a fixed-size Image, while
 * their elements lie elsewhere in pinned memory. Create hands the elements to Image.Of, which
 * keeps equal contents once, and all reading goes through Span. Copying a list therefore copies
 * only the address and count. A default value has count 0 and works as the empty list.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace LanternDrift.Records;

/// <summary>A list of whole numbers inside a record.</summary>
[CollectionBuilder(typeof(SVecI), nameof(Create))]
public readonly struct SVecI : IReadOnlyList<int>
{
    private readonly Image _image;

    private SVecI(Image image) => _image = image;

    public ReadOnlySpan<int> Span => _image.As<int>();

    public int Count => _image.Count;

    public bool IsEmpty => Count == 0;

    public int this[int index] => Span[index];

    /// <summary>
    /// Collection expressions such as [1, 2] end up here. Each distinct content stays in memory
    /// until the process ends, so this suits table data, not lists that keep changing.
    /// </summary>
    public static SVecI Create(ReadOnlySpan<int> elements) => new(Image.Of(elements));

    public bool Contains(int value) => Span.Contains(value);

    public int IndexOf(int value) => Span.IndexOf(value);

    /// <summary>
    /// A plain foreach picks this one and walks the span without allocating.
    /// </summary>
    public ReadOnlySpan<int>.Enumerator GetEnumerator() => Span.GetEnumerator();

    /// <summary>
    /// LINQ and string.Join come through the interface. A span's enumerator can't live on the heap,
    /// so they get a copy of the elements.
    /// </summary>
    IEnumerator<int> IEnumerable<int>.GetEnumerator() => Span.ToArray().AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => Span.ToArray().GetEnumerator();

    public override string ToString() => string.Join(',', this);
}

/// <summary>A list of floats inside a record.</summary>
[CollectionBuilder(typeof(SVecF), nameof(Create))]
public readonly struct SVecF : IReadOnlyList<float>
{
    private readonly Image _image;

    private SVecF(Image image) => _image = image;

    public ReadOnlySpan<float> Span => _image.As<float>();

    public int Count => _image.Count;

    public bool IsEmpty => Count == 0;

    public float this[int index] => Span[index];

    public static SVecF Create(ReadOnlySpan<float> elements) => new(Image.Of(elements));

    public ReadOnlySpan<float>.Enumerator GetEnumerator() => Span.GetEnumerator();

    IEnumerator<float> IEnumerable<float>.GetEnumerator() => Span.ToArray().AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => Span.ToArray().GetEnumerator();

    /// <summary>
    /// Rounded to two decimals, so different lists can print alike.
    /// </summary>
    public override string ToString() => string.Join(',', this.Select(value => value.ToString("0.00")));
}

/// <summary>A list of texts inside a record.</summary>
[CollectionBuilder(typeof(SVecS), nameof(Create))]
public readonly struct SVecS : IReadOnlyList<SStr>
{
    private readonly Image _image;

    private SVecS(Image image) => _image = image;

    public ReadOnlySpan<SStr> Span => _image.As<SStr>();

    public int Count => _image.Count;

    public bool IsEmpty => Count == 0;

    public SStr this[int index] => Span[index];

    public static SVecS Create(ReadOnlySpan<SStr> elements) => new(Image.Of(elements));

    public ReadOnlySpan<SStr>.Enumerator GetEnumerator() => Span.GetEnumerator();

    IEnumerator<SStr> IEnumerable<SStr>.GetEnumerator() => Span.ToArray().AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => Span.ToArray().GetEnumerator();

    /// <summary>
    /// Only leading empty texts are dropped; later ones keep their place, so "", "a", "", "b"
    /// prints as "a,,b".
    /// </summary>
    public override string ToString() => string.Join(',', this.SkipWhile(text => text.IsEmpty));
}
