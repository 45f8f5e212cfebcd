/*
 * Checks that content is fetched from a source folder or server, verified against the source's
 * catalog, cached, and used in place of the shipped files. Three stores of text take part:
 * _shipped is what the game came with, _source is what the server offers, and the cache under
 * Folders.Cache outlives run.Restart(). The constructor publishes a catalog of _source, then each
 * test starts its own run with the source it needs. Tests change _source or the server between
 * operations to bring about stale, damaged or broken transfers.
 */
namespace LanternDrift.Tests;

public sealed class DownloadTests : IDisposable
{
    private const string Same = "AddressableBundle/same.txt";
    private const string Changed = "AddressableBundle/changed.txt";
    private const string Added = "AddressableBundle/new one.txt";

    /// <summary>
    /// Kit/own.txt differs on both sides but is not part of the "pk" download, so the shipped text
    /// must win to the end.
    /// </summary>
    private readonly TempFolder _shipped = TempFolder.WithContent((Same, "same"), (Changed, "old"), ("Kit/own.txt", "own"));
    private readonly TempFolder _source =
        TempFolder.WithContent((Same, "same"), (Changed, "newer"), (Added, "added"), ("Kit/own.txt", "theirs"));
    private readonly FolderServer _server;

    public DownloadTests()
    {
        _server = new FolderServer(_source.Path);
        // Has to follow the writing of the source files, because the catalog is made from them as
        // they stand.
        Publish();
    }

    public void Dispose()
    {
        // Some tests have already disposed the server to cut the connection, so FolderServer has
        // to bear a second call.
        _server.Dispose();
        _shipped.Dispose();
        _source.Dispose();
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void Only_what_differs_is_downloaded_and_only_once(bool overHttp, bool compress)
    {
        using var run = Run(overHttp ? _server.Address : _source.Path);
        Assert.Equal("old", Text(Changed));
        // Five bytes of "newer" and five of "added" make 10. The unchanged file costs nothing.
        Assert.Equal("newer".Length + "added".Length, run.Await(Assets.Store.GetDownloadSize("pk")).Result);
        // The size request has made the new address known, so the complaint is that its content is
        // missing and not that the address is.
        Assert.Contains("not downloaded", Assert.Throws<ContentException>(() => Text(Added)).Message);

        Assets.Store.CompressCache = compress;
        Assert.Equal(1, run.Await(Assets.Store.Download("pk")).Progress);
        Assert.Equal(["same", "newer", "added", "own"], new[] { Same, Changed, Added, "Kit/own.txt" }.Select(Text));

        // The cache must carry over: nothing is left to fetch, and the downloaded text still hides
        // the shipped "old".
        run.Restart();
        Assert.Equal(0, run.Await(Assets.Store.GetDownloadSize("pk")).Result);
        Assert.Equal("newer", Text(Changed));
    }

    [Fact]
    public void A_file_that_is_not_what_the_catalog_lists_is_never_used()
    {
        using var run = Run(_server.Address);
        // As long as "added", so a check of the size alone would let it through; only the hash
        // tells them apart.
        _source.Write(Added, "evil!");
        Assert.Contains("not what the catalog lists", run.Await(Assets.Store.Download("pk")).Error);

        _source.Write(Added, "added");
        // Only 5 of the 10 bytes are left, because the changed file arrived whole in the failed
        // try and was kept.
        Assert.Equal("added".Length, run.Await(Assets.Store.Download("pk")).Result);

        // Spoils the cache behind the store's back. Reading must then refuse the file, and both
        // files count as missing again, which gives 10.
        foreach (var cached in Directory.GetFiles(Folders.Cache, "*", SearchOption.AllDirectories))
            File.WriteAllText(cached, "rot");

        Assert.Throws<ContentException>(() => Text(Added));
        Assert.Equal(10, run.Await(Assets.Store.GetDownloadSize("pk")).Result);
    }

    /// <summary>
    /// Of 10 bytes, 3 arrive before the break. A server that can send ranges owes the other 7; one
    /// that can't has to send the begun file from its start, which makes 10.
    /// </summary>
    [Theory]
    [InlineData(true, 7)]
    [InlineData(false, 10)]
    public void A_broken_connection_keeps_what_has_arrived(bool serverKnowsRanges, int bytesOfTheRest)
    {
        using var run = Run(_server.Address);
        // Fetches the catalog while the server still sends whole replies, so that the break hits a
        // content file.
        run.Await(Assets.Store.GetDownloadSize("pk"));
        _server.KnowsRanges = serverKnowsRanges;
        _server.BreaksAfter = 3;
        var broken = run.Await(Assets.Store.Download("pk"));
        Assert.NotNull(broken.Error);
        Assert.Equal(0.3f, broken.Progress, 0.001f);

        _server.BreaksAfter = int.MaxValue;
        run.Restart();
        run.Await(Assets.Store.GetDownloadSize("pk"));
        // Set back after the catalog has been fetched, so that only content bytes are counted.
        _server.Sent = 0;
        Assert.Equal(1, run.Await(Assets.Store.Download("pk")).Progress);
        Assert.Equal(["newer", "added"], new[] { Changed, Added }.Select(Text));
        Assert.Equal(bytesOfTheRest, _server.Sent);
    }

    [Fact]
    public void A_part_that_is_longer_than_its_file_costs_no_try()
    {
        using var run = Run(_server.Address);
        run.Await(Assets.Store.GetDownloadSize("pk"));
        _server.BreaksAfter = 3;
        run.Await(Assets.Store.Download("pk"));
        var part = Assert.Single(Directory.GetFiles(Folders.Cache, "*.part", SearchOption.AllDirectories));
        // The part now holds 3 + 8 = 11 bytes for a file of 5, so it can't be continued. The very
        // next download has to start that file over and succeed.
        File.AppendAllText(part, "and more");

        _server.BreaksAfter = int.MaxValue;
        Assert.Null(run.Await(Assets.Store.Download("pk")).Error);
        Assert.Equal(["newer", "added"], new[] { Changed, Added }.Select(Text));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Without_a_connection_or_a_catalog_the_game_goes_on_with_what_is_here(bool serverAnswers)
    {
        // One source answers but has no catalog; the other is a host under the reserved .invalid
        // domain, which never resolves. Both end as a download of 0 bytes with a line in the log,
        // not as an error.
        using var run = Run(serverAnswers ? _server.Address + "nothing" : "https://content.invalid/game");
        Assert.Equal(0, run.Await(Assets.Store.Download("pk")).Result);
        Assert.Equal("old", Text(Changed));
        Assert.True(run.Logged("out of reach"));
    }

    /// <summary>
    /// With the cache intact, the downloaded text stays in use without a server. With it deleted,
    /// the shipped text has to step in, and nothing is reported as left to download.
    /// </summary>
    [Theory]
    [InlineData(false, "newer")]
    [InlineData(true, "old")]
    public void A_source_that_has_gone_leaves_the_last_complete_content(bool isCacheLost, string text)
    {
        using var run = Run(_server.Address);
        run.Await(Assets.Store.Download("pk"));
        _server.Dispose();
        if (isCacheLost) Directory.Delete(Path.Combine(Folders.Cache, "content"), recursive: true);

        run.Restart();
        Assert.Equal(0, run.Await(Assets.Store.GetDownloadSize("pk")).Result);
        Assert.Equal(text, Text(Changed));
    }

    [Fact]
    public void A_newer_catalog_is_found_and_taken_into_use()
    {
        using var run = Run(_server.Address);
        run.Await(Assets.Store.Download("pk"));
        Assert.Equal("newer", Text(Changed));
        // The catalog in use matches the published one, so the list of changes is empty. After the
        // file is rewritten and published again, the same call gives one entry.
        Assert.Empty(run.Await(Assets.Store.CheckCatalogs()).Result!);

        _source.Write(Changed, "newest");
        Publish();
        Assert.Single(run.Await(Assets.Store.CheckCatalogs()).Result!);
        run.Await(Assets.Store.UpdateCatalogs());
        run.Await(Assets.Store.Download("pk"));
        Assert.Equal("newest", Text(Changed));
    }

    [Theory]
    [InlineData("a\t../../a\t\tpk\t1\t$", "catalog.tsv:1: \"../../a\" is no path")]
    [InlineData("\na\ta\t\tpk\t-1\t$", "catalog.tsv:2: \"-1\" is no size")]
    [InlineData("a\ta\t\tpk\t1\t../x", "is no SHA-256")]
    [InlineData("<html>", "catalog.tsv:1: a line holds")]
    public void A_broken_catalog_fails_the_download_and_changes_nothing(string catalog, string error)
    {
        // Replaces the catalog that the constructor published, before the run gets to read it.
        _source.Write(Catalog.FileName, catalog.Replace("$", new string('0', 64)));
        using var run = Run(_server.Address);
        Assert.Contains(error, run.Await(Assets.Store.Download("pk")).Error);
        Assert.Equal("old", Text(Changed));
    }

    [Fact]
    public void Plain_http_from_another_machine_is_refused()
    {
        using var run = Run("http://content.invalid/game");
        // The refusal arrives as the operation's error; the call itself doesn't throw.
        Assert.Contains("HTTPS", run.Await(Assets.Store.Download("pk")).Error);
    }

    [Fact]
    public void A_web_call_gives_any_status_and_fails_only_without_a_reply()
    {
        using var run = Run("");
        // A 404 is a reply like others, so the operation succeeds and the caller reads the status.
        // Only the stopped server makes it fail.
        Assert.Equal(404, run.Await(new WebCall(HttpMethod.Get, _server.Address + "nothing").Send()).Result!.Status);
        _server.Dispose();
        Assert.False(run.Await(new WebCall(HttpMethod.Get, _server.Address).Send()).Succeeded);
    }

    private static string Text(string address) => Assets.Get<PlainFile>(address).Text;

    /// <summary>
    /// Changing _source without calling this leaves the catalog out of step with the files, which
    /// the test of wrong content relies on.
    /// </summary>
    private void Publish() => _source.Write(Catalog.FileName, Catalog.FromFolder(_source.Path).ToString());

    private TestRun Run(string source) => new(typeof(Probe).Assembly, options => options with
    {
        ContentFolder = _shipped.Path,
        Settings = new Dictionary<string, string> { ["content.source"] = source },
    });
}
