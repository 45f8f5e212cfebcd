namespace LanternDrift.Tests.Tour;

/// <summary>One run of the game in the tour's window, with the few words in which the chapters are written.</summary>
internal sealed class Visit : TestGame
{
    private readonly Chapter _chapter;
    private readonly TourWindow _window;
    private readonly Album _album;

    public Visit(Chapter chapter, TourWindow window, Album album, int language)
        : base(chapter.FirstState, chapter.HasTutorials, chapter.Prepare, options => options with { Platform = window },
            beforeFirstScene: () => SetUp(chapter, window, language))
    {
        _chapter = chapter;
        _window = window;
        _album = album;
    }

    /// <summary>A chapter that can't go on leaves a picture of where it stands.</summary>
    public void Walk()
    {
        try
        {
            _chapter.Walk(this);
        }
        catch (Exception obstacle)
        {
            _album.NoteFault($"{_chapter.Name} is stuck: {obstacle}");
            Picture($"stuck-{_chapter.Name}");
        }
    }

    public void Picture(string name)
    {
        // A paused battle shows the last frame that was drawn, and the tour draws none between its pictures.
        CameraController.RenewStill();
        _album.Add(name, _window);
    }

    public bool HasPicture(string name) => _album.Has(name);

    /// <summary>For what comes again and again, at moments that the tour doesn't choose.</summary>
    public void FirstPicture(string name)
    {
        if (!HasPicture(name)) Picture(name);
    }

    /// <summary>Clicks, waits until all has come to rest, and takes the picture if it has a name.</summary>
    public void Tap(string path, string? picture = null) => Tap(Hand.Find(path), picture);

    public void Tap(Component target, string? picture = null) => Tap(target.SceneObject, picture);

    public void Tap(SceneObject target, string? picture = null)
    {
        this.Click(target);

        // Or the pictures would show whatever comes to lie under it as hovered.
        Input.RemovePointer();
        this.Rest();
        if (picture is not null) Picture(picture);
    }

    /// <summary>Opens something, takes its picture, and leaves it with the back key.</summary>
    public void Peek(string path, string picture)
    {
        Tap(path, picture);
        Back();
    }

    /// <summary>For a panel that no button leads to.</summary>
    public void Open(string address, string picture)
    {
        UIManager.OpenUIPanel(address);
        this.Rest();
        Picture(picture);
    }

    public void Back() => this.Escape();

    public void PictureAfter(float seconds, string name)
    {
        StepSeconds(seconds);
        Picture(name);
    }

    private static void SetUp(Chapter chapter, TourWindow window, int language)
    {
        window.JoinRun();
        Preferences.Set("ClientOption_Language", language);
        DevTools.AreOn = chapter.HasDeveloperTools;
    }
}
