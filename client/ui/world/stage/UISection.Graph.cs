namespace LanternDrift.Client;

// The page: a stage's nodes in columns, the links between them, and how one page makes way for the next.
public sealed partial class UISection
{
    private const string PageLock = "UISectionPage";
    private const int FirstOrder = 1;

    /// <summary>A page with more columns opens scrolled to where the player is.</summary>
    private const int ColumnsInView = 5;

    /// <summary>From one dot of a link to the next, in units. A link ends after a whole dot.</summary>
    private const float DotStep = 23;

    /// <summary>The share of the way between two nodes that their link covers.</summary>
    private const float LinkShare = 0.5f;

    private readonly List<SceneObject> _listItemVs = [];
    private readonly List<UISectionItem> _listSections = [];

    // What a page is made of: itself, a column, a node, a link, and a link into a finished node.
    [Bound] private ScrollView _scrollRect = null!;
    [Bound] private SceneObject _listItemV = null!;
    [Bound] private UISectionItem _sectionItem = null!;
    [Bound] private Box _line = null!;
    [Bound] private Box _lineFinish = null!;

    /// <summary>Links with corners. The pages draw straight ones.</summary>
    [Bound] private UISectionForkLine _forkLine = null!;

    /// <summary>Seconds that a page takes to slide in.</summary>
    [Bound] private float _playPageShiftTime = 0.2f;

    private ScrollView? _scrollRectNow;
    private ScrollView? _scrollRectLeaving;

    /// <summary>Where the next page comes from: 1 from the right, -1 from the left, 0 at once.</summary>
    private int _pageMoveDir;

    /// <summary>The width of a link between two nodes that lie so far apart.</summary>
    public static float LinkWidth(float distance) =>
        DotStep * MathF.Round(distance * LinkShare / DotStep, MidpointRounding.ToEven);

    /// <summary>Adds a map row's node and, depth first, all that follow. A node keeps the column of its first path.</summary>
    /// <param name="level">The column, from 1.</param>
    public void CreateNode(int mapID, int preNodeOrder, int nodeGroup, int level)
    {
        if (NodeOf(mapID) is { } known)
        {
            if (known._PreNodeOrder.Add(preNodeOrder)) known.UpdateState();
            return;
        }

        if (GameDataManager.GetData<CDatasetStage_mapData>(mapID) is not { } row || _stageData is not { } stage) return;

        var node = GetListVItem(level).AddCloneChild(_sectionItem);
        _listSections.Add(node);
        node._MapID = mapID;
        node._Level = level;
        node._Index = node.SceneObject.SiblingIndex;
        node._PreNodeOrder.Add(preNodeOrder);
        node.Setup(stage.ID, nodeGroup, row.Order);

        var isLast = row.NextNode.IsEmpty;
        node.SetFinalReward(isLast && !Map.IsStageCleared(stage.ID), () => ShowStageDetail(FirstClearPage));
        if (isLast) return;

        node._NextMapID = [.. row.NextNode];
        foreach (var nextID in node._NextMapID)
            CreateNode(nextID, node._NodeOrder, nodeGroup, level + 1);
    }

    public SceneObject GetListVItem(int level)
    {
        while (_listItemVs.Count < level)
            _listItemVs.Add(_scrollRectNow!.Content.SceneObject.AddCloneChild(_listItemV));

        return _listItemVs[level - 1];
    }

    /// <summary>Draws all links. The page must be laid out.</summary>
    public void SetupLine()
    {
        foreach (var source in _listSections)
        {
            foreach (var target in (source._NextMapID ?? []).Select(NodeOf).OfType<UISectionItem>())
                DrawLink(source, target);
        }
    }

    private static Vector2 PlaceOnPage(UISectionItem node)
    {
        var place = node.SceneObject.LocalPosition + node.SceneObject.Parent!.LocalPosition;
        return new Vector2(place.X, place.Y);
    }

    private UISectionItem? NodeOf(int mapID) => _listSections.Find(node => node._MapID == mapID);

    private void BeginPage()
    {
        EndPageChange();
        _scrollRectLeaving = _scrollRectNow;
        _scrollRectNow = _scrollRect.SceneObject.Parent!.AddCloneChild(_scrollRect);
        if (_pageMoveDir != 0) PlayPageChange(_pageMoveDir);
        else EndPageChange();

        _pageMoveDir = 0;
        _listItemVs.Clear();
        _listSections.Clear();
        _focusNodeItem = null;
    }

    private void PlayPageChange(int direction)
    {
        var way = direction * Canvas.Size.X;
        var seconds = 0f;
        UIScreenBlock.TryLock(PageLock);
        DelayAction.Add(SceneObject, _playPageShiftTime, EndPageChange, Slide);
        Slide(0);

        void Slide(float deltaTime)
        {
            seconds += deltaTime;
            var share = MathF.Sin(Math.Min(1, seconds / _playPageShiftTime) * MathF.PI / 2);
            _scrollRectLeaving?.Box.X = _scrollRect.Box.X - way * share;
            _scrollRectNow?.Box.X = _scrollRect.Box.X + way * (1 - share);
        }
    }

    /// <summary>Also for a change that is cut short, and harmless when none runs.</summary>
    private void EndPageChange()
    {
        DelayAction.RemoveAllAction(SceneObject);
        UIScreenBlock.TryUnlock(PageLock);
        _scrollRectLeaving?.SceneObject.Destroy();
        _scrollRectLeaving = null;
        _scrollRectNow?.Box.X = _scrollRect.Box.X;
    }

    private void DrawGraph(CDatasetStageData stage)
    {
        var first = GameDataManager.FindData<CDatasetStage_mapData>(row => row.Group == stage.Map && row.Order == FirstOrder);
        if (first is not { ID: > 0 and var firstID }) return;

        CreateNode(firstID, 0, stage.Node, 1);
        _scrollRectNow!.SceneObject.Get<UISectionPage>()!.Arrange(_listItemVs);
        SetupLine();

        // Only now: a node where two paths join learns that it is open from whichever of them was taken.
        var open = _listSections.FindAll(static node => node._Status == UISectionItem.Status.eOpen);
        _focusNodeItem = open is [var only] ? only : null;

        if (_listItemVs.Count <= ColumnsInView) return;

        var column = open.FirstOrDefault()?._Level ?? 1;
        _scrollRectNow.HorizontalPosition = (column - 1f) / (_listItemVs.Count - 1);
    }

    private void DrawLink(UISectionItem source, UISectionItem target)
    {
        var way = PlaceOnPage(target) - PlaceOnPage(source);
        var isTravelled = source._Status == UISectionItem.Status.eFinish && target._Status == UISectionItem.Status.eFinish;
        var link = source._LineRoot.SceneObject.AddCloneChild(isTravelled ? _lineFinish : _line);
        link.SceneObject.LocalRotation = UISectionSegment.TurnOnto(way);
        link.Width = LinkWidth(way.Length());
        link.X = way.X / 2;
        link.Y = way.Y / 2;
    }
}
