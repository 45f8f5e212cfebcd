using System.Collections;

namespace LanternDrift.Client;

/// <summary>A row of pages with a dot for each. It turns by itself, follows a swipe, and comes to rest on a page.</summary>
public sealed class BannerController : Widget
{
    /// <summary>The share of the way to the next page that a swipe must cover to count.</summary>
    private const float SwipeShare = 0.2f;

    // How far a figure is from the middle, in pages, when it begins to fade and when it is gone.
    private const float FadeStart = 0.22f;
    private const float FadeEnd = 0.78f;

    private readonly List<Button> _btnBannerList = [];
    private readonly List<SceneObject> _dotList = [];
    private readonly List<float> _bannerPosList = [];
    private readonly List<(int Page, WidgetGroup Group)> _figures = [];

    [Bound] private float _autoMoveTime = 4;
    [Bound] private bool _autoMove = true;
    [Bound] private float _moveSpeed = 4;
    [Bound] private Button _templateBanner = null!;
    [Bound] private SceneObject _templateDot = null!;
    [Bound] private SceneObject _dotSelected = null!;
    [Bound] private ScrollView _scrollRectBanner = null!;
    [Bound] private SceneObject _bgBanner = null!;
    [Bound] private SceneObject _bgDot = null!;

    private bool _isInitRect;
    private bool _isDragging;
    private float _targetBannerPos;
    private float _startDragPosX;
    private float _startMoveTime;
    private float _minDragOffset = 0.06f;
    private Vector2 _pageSize;

    public delegate void PageChangeEvent(int index);

    public event PageChangeEvent? onPageChanged;

    public int _curIndex { get; private set; }

    private int PageCount => _btnBannerList.Count;

    public void AddBanner(string imgPath, Action onClick)
    {
        var page = AddPage();
        page.Clicked += onClick;
        UITools.SetRawImage(page.SceneObject.GetInChildren<Image>(includeInactive: true), imgPath, hideWhenFailed: true);
    }

    /// <summary>Adds a page with the actor's figure, which may reach beyond the carousel's frame.</summary>
    public void AddSpine(int actorID)
    {
        if (GameDataManager.GetData<CDatasetActorData>(actorID) is not { } actor) return;

        var stand = AddPage().SceneObject.Children[0];
        _figures.Add((PageCount - 1, stand.GetOrAdd<WidgetGroup>()));
        LoadFileManager.LoadAndInstantiate<Box>(actor.Img, stand).Completed +=
            static figure => figure?.SceneObject.GetInChildren<Puppet>(includeInactive: true)?.Box.Masked = false;
    }

    public void ClearBanner()
    {
        // The marker sits on one of the dots, and would go with it.
        _dotSelected.Active = false;
        _dotSelected.SetParent(SceneObject);

        // Switched off at once, so that they take no room among pages that are added in this frame.
        foreach (var part in _btnBannerList.Select(static page => page.SceneObject).Concat(_dotList))
        {
            part.Active = false;
            part.Destroy();
        }

        _btnBannerList.Clear();
        _dotList.Clear();
        _figures.Clear();
        _curIndex = 0;
        _targetBannerPos = 0;
        InitRect();
    }

    public void MoveToPage(int targetIndex)
    {
        if (targetIndex < 0 || targetIndex >= PageCount) return;

        _curIndex = targetIndex;
        _isDragging = false;
        _startMoveTime = 0;
        _targetBannerPos = _bannerPosList[targetIndex];
        UpdateDot();
        onPageChanged?.Invoke(_curIndex);
        if (_autoMove) return;

        for (var i = 0; i < PageCount; i++)
        {
            foreach (var child in _btnBannerList[i].SceneObject.Children)
                child.Active = Math.Abs(i - _curIndex) < 2;
        }
    }

    public void MoveNext() => MoveToPage(_curIndex + 1);

    public void MovePre() => MoveToPage(_curIndex - 1);

    public void UpdateDot()
    {
        if (_curIndex >= _dotList.Count) return;

        _dotSelected.SetParent(_dotList[_curIndex]);
        _dotSelected.LocalPosition = Vector3.Zero;
        _dotSelected.Active = true;
    }

    protected override void OnStart()
    {
        var hooks = _scrollRectBanner.SceneObject.GetOrAdd<PointerRelay>();
        hooks.Add(PointerEvent.DragBegin, _ => OnBeginDrag());
        hooks.Add(PointerEvent.DragEnd, _ => OnEndDrag());
    }

    // Being hidden ends the routines, and a swipe without a word.
    protected override void OnEnable()
    {
        _isDragging = false;
        StartAutoMove();
    }

    protected override void OnUpdate()
    {
        if (_isInitRect && _scrollRectBanner.Box.Size != _pageSize)
        {
            InitRect();
            _scrollRectBanner.HorizontalPosition = _targetBannerPos;
        }

        if (!_isDragging) UpdateRect();
        FadeFigures();
    }

    private Button AddPage()
    {
        var page = _templateBanner.Copy(_bgBanner);
        var dot = _templateDot.Copy(_bgDot);
        page.SceneObject.Active = true;
        dot.Active = true;
        _btnBannerList.Add(page);
        _dotList.Add(dot);
        InitRect();
        MoveToPage(0);
        return page;
    }

    private void InitRect()
    {
        _pageSize = _scrollRectBanner.Box.Size;
        foreach (var page in _btnBannerList)
            page.Box.Size = _pageSize;

        var steps = Math.Max(1, PageCount - 1);
        _bannerPosList.Clear();
        _bannerPosList.AddRange(Enumerable.Range(0, PageCount).Select(page => (float)page / steps));
        _minDragOffset = SwipeShare / steps;
        _isInitRect = true;
    }

    private void UpdateRect()
    {
        _startMoveTime += Time.Delta;
        var share = Math.Clamp(_startMoveTime * _moveSpeed, 0, 1);
        _scrollRectBanner.HorizontalPosition = float.Lerp(_scrollRectBanner.HorizontalPosition, _targetBannerPos, share);
    }

    /// <summary>No frame hides the figures, so they fade as they leave the middle.</summary>
    private void FadeFigures()
    {
        if (_figures.Count == 0 || _pageSize.X <= 0) return;

        var shown = _scrollRectBanner.Offset.X / _pageSize.X;
        foreach (var (page, group) in _figures)
            group.Alpha = Math.Clamp((FadeEnd - Math.Abs(page - shown)) / (FadeEnd - FadeStart), 0, 1);
    }

    private void StartAutoMove()
    {
        StopAllRoutines();
        if (_autoMove) StartRoutine(AutoMove());
    }

    private IEnumerator AutoMove()
    {
        while (true)
        {
            yield return Wait.Seconds(_autoMoveTime);
            MoveToPage(_curIndex + 1 < PageCount ? _curIndex + 1 : 0);
        }
    }

    private void OnBeginDrag()
    {
        if (!_isInitRect) return;

        StopAllRoutines();
        _isDragging = true;
        _startDragPosX = _scrollRectBanner.HorizontalPosition;
    }

    private void OnEndDrag()
    {
        if (!_isDragging) return;

        _isDragging = false;
        StartAutoMove();
        MoveToPage(Math.Min(Math.Max(PageAfterSwipe(), 0), PageCount - 1));
    }

    /// <summary>May lie one beyond either end.</summary>
    private int PageAfterSwipe()
    {
        var pos = _scrollRectBanner.HorizontalPosition;
        if (Math.Abs(pos - _startDragPosX) < _minDragOffset) return _curIndex;

        return pos >= _startDragPosX
            ? _bannerPosList.Count(page => pos > page + _minDragOffset)
            : _bannerPosList.FindLastIndex(page => pos >= page - _minDragOffset);
    }
}
