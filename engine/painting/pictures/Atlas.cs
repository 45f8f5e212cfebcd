/*
 * Packs small images onto pages, trying the oldest page first and opening a new one when none has
 * room. Once the last page is nearly full, room for the next is touched in the background, and
 * AddPage gives it up just before it creates that page.
 */
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>All small rasters, packed on a few pages.</summary>
internal sealed class Atlas(Func<SKSurface> createPage) : IDisposable
{
    private const int LongestSide = 320;
    private const int MostPages = 4;

    private readonly List<AtlasPage> _pages = [];
    private HeapRoom? _roomForPage;

    /// <summary>It has grown beyond what is worth keeping: time to clear it and to begin with what still shows.</summary>
    public bool IsOvergrown => _pages.Count > MostPages;

    /// <summary>
    /// Add relies on this without asking: an image that not even an empty page could hold would
    /// make its loop open pages for ever.
    /// </summary>
    public static bool Fits(SKSizeI size) => Math.Max(size.Width, size.Height) <= LongestSide;

    public (AtlasPage Page, SKPoint Place) Add(SKImage image)
    {
        for (var i = 0; ; i++)
        {
            if (i == _pages.Count) AddPage();
            if (!_pages[i].TryAdd(image, out var place)) continue;

            if (_pages[^1].IsNearlyFull) PrepareNextPage();
            return (_pages[i], place);
        }
    }

    /// <summary>
    /// Places handed out before this lead to disposed pages.
    /// </summary>
    public void Clear()
    {
        foreach (var page in _pages)
            page.Dispose();

        _pages.Clear();
    }

    public void Dispose()
    {
        _roomForPage?.Dispose();
        Clear();
    }

    private void PrepareNextPage()
    {
        if (_roomForPage is not null) return;

        _roomForPage = HeapRoom.ForTexture(AtlasPage.Side, AtlasPage.Side);
        if (_roomForPage is { } room) Task.Run(room.Touch);
    }

    private void AddPage()
    {
        _roomForPage?.Dispose();
        _roomForPage = null;
        _pages.Add(new AtlasPage(createPage()));
    }
}
