/*
 * Holds the id of the shown actor, which the pages read through ActorPageMgr, and draws the name,
 * signs, frame and picture itself. SetData changes the actor, drops the old picture and redraws;
 * swipes reach it through ShiftActor. The toggles switch pages. Successful replies about actors
 * and weapons redraw the panel with the same actor, which keeps its loaded picture.
 */
using static LanternDrift.Client.ActorPageMgr;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>One actor, beside six pages about it. A sideways drag over the picture brings its neighbour in the list.</summary>
[UITypeArribute(eUIType.UIActor)]
public sealed class UIActor : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIActor/UIActor" + Template.Extension;

    private const string CheckMarkPath = "Background/Checkmark/Image";

    /// <summary>Its animator brings a new picture in; "Side" is the side that it comes from.</summary>
    [Bound] private Animator _bgActor = null!;

    [Bound] private Button _btnReturn = null!;

    /// <summary>In the order of <see cref="ePageType"/>.</summary>
    [Bound] private List<Toggle> _toggleList = [];

    [Bound] private Label _textName = null!;
    [Bound] private List<Image> _imgRarityList = [];
    [Bound] private Image _imgFrame = null!;

    /// <summary>The first is for rarity 1.</summary>
    [Bound] private Picture[] _imgFrameTextureList = [];

    [Bound] private Image _imgWeaponType = null!;
    [Bound] private Image _imgDmgType = null!;

    /// <summary>Says why nothing on the pages can be pressed.</summary>
    [Bound] private SceneObject _bgNotMet = null!;

    [Bound] private SceneObject _bgActorGraphic = null!;
    [Bound] private ActorPageMgr _actorPageMgr = null!;

    private SceneObject? _objActorGraphic;

    /// <summary>Counts the pictures that were asked for. Only the latest may show.</summary>
    private int _graphicRequest;

    private uint _baseId;
    private List<uint>? _baseIdList;
    private bool _isDragging;
    private Vector2 _clickPosition;

    public static void Open(uint baseId) => UIManager.OpenUIPanel<UIActor>(Address, screen => screen.SetData(baseId));

    /// <summary>On the page of the actor's gear, with that weapon chosen.</summary>
    public static void OpenGear(uint baseId, uint weaponBaseId) =>
        UIManager.OpenUIPanel<UIActor>(Address, screen =>
        {
            // The actor comes first: the gear page can only choose a weapon among the icons filled
            // for that actor.
            screen.SetData(baseId);
            screen.SetPageParam(ePageType.Equip, weaponBaseId);
        });

    public uint GetBaseId() => _baseId;

    /// <param name="baseIdList">Whom a swipe walks through. Without it, the rows of the actor list, if that is open.</param>
    public void SetData(uint baseId, List<uint>? baseIdList = null)
    {
        // The same actor changes nothing, not even the list to swipe through. The id starts at 0,
        // so 0 does nothing on a fresh screen.
        if (baseId == _baseId) return;

        _baseId = baseId;
        InitBaseIdList(baseIdList);
        _objActorGraphic?.Destroy();
        // Clearing the field is what lets UpdateActorGraphic load a new picture.
        _objActorGraphic = null;
        // Makes a load still under way outdated, even if the new actor has no table row and no new
        // load starts. With request 4 pending, this gives 5 and the new load takes 6, so the
        // picture of 4 is destroyed on arrival.
        _graphicRequest++;
        UpdateUI();
    }

    public void SetPageParam(ePageType pageType, ulong param)
    {
        // Turning the toggle on shows the page, which picks its own default; the parameter must
        // follow to override that.
        _toggleList.ElementAtOrDefault((int)pageType)?.IsOn = true;
        _actorPageMgr.SetPageParam(pageType, param);
    }

    public void UpdateUI()
    {
        UpdateBasicInfo();
        UpdateActorGraphic();
        _actorPageMgr.UpdateUI();
    }

    /// <summary>Stops at both ends of the list.</summary>
    public void ShiftActor(bool next)
    {
        if (_baseIdList is null || !_baseIdList.Contains(_baseId)) return;

        var step = next ? 1 : -1;
        // In the list 7, 9, 12 a step forward from 9 gives index 2, actor 12. Another gives 3,
        // which is past the end, and nothing happens.
        var neighbour = _baseIdList.IndexOf(_baseId) + step;
        if (neighbour < 0 || neighbour >= _baseIdList.Count) return;

        // Set before the new picture is asked for, since the animator needs the side when "Arrive"
        // is triggered: 1 for the next actor, -1 for the previous.
        _bgActor.SetInt("Side", step);
        SetData(_baseIdList[neighbour], _baseIdList);
    }

    protected override void OnCreate()
    {
        var swipes = _bgActorGraphic.GetOrAdd<PointerRelay>();
        swipes.Add(PointerEvent.DragBegin, OnBeginDrag);
        swipes.Add(PointerEvent.DragEnd, OnEndDrag);
        InitBasicWnd();
        InitActorPage();
        _btnReturn.Clicked += Close;
    }

    protected override void OnLoggedInAgain() => UpdateUI();

    private void InitBasicWnd()
    {
        // Paired by position, so the toggles must keep the order of the enum; a type beyond the
        // last toggle gets none.
        foreach (var (pageType, toggle) in Enum.GetValues<ePageType>().Zip(_toggleList))
        {
            var checkMark = toggle.SceneObject.Find(CheckMarkPath);
            // Off without an event, so that turning the first toggle on below is a real change
            // that reaches the listener. The check mark has to be set by hand for the same reason.
            toggle.SetSilently(false);
            checkMark?.Active = false;
            toggle.Changed += isOn =>
            {
                checkMark?.Active = isOn;
                if (isOn) _actorPageMgr.SetPage(pageType);
            };
        }

        // Its listener calls SetPage before the page manager is set up. That call returns at once,
        // because Info is already the current type; InitActorPage shows the page afterwards.
        _toggleList.FirstOrDefault()?.IsOn = true;
    }

    private void InitActorPage()
    {
        _actorPageMgr.Init(this);
        _actorPageMgr.SetPage(ePageType.Info, forceUpdate: true);
    }

    private void InitBaseIdList(List<uint>? baseIdList)
    {
        _baseIdList = baseIdList;
        if (baseIdList is not null) return;
        if (UIManager.GetUIPanel<UIActorList>()?.ActorSortNormal is not { } rows) return;

        // A copy of the ids in their present order. Sorting the actor list later doesn't alter it,
        // and ShiftActor hands the same copy on.
        _baseIdList = [.. Enumerable.Range(0, rows.GetCount()).Select(index => rows.GetSortParam(index)!.BaseId)];
    }

    private void UpdateBasicInfo()
    {
        if (GameDataManager.GetData<CDatasetActorData>(_baseId) is not { } row) return;

        _textName.Text = UITools.GetLocalizeText(row.Name);
        // Rarity 1 takes index 0. With five frames, rarity 0 also gives the first and rarity 9 the
        // fifth; there must be at least one frame.
        _imgFrame.Picture = _imgFrameTextureList[Math.Clamp(row.Rarity - 1, 0, _imgFrameTextureList.Length - 1)];
        UITools.SetSigns(_imgWeaponType, row.WeaponType, _imgDmgType, row.DMType);
        _imgRarityList.ShowFirst(row.Rarity);
        _bgNotMet.Active = LogicActor.Instance.DataMgrBaseId.Get(_baseId) is null;
    }

    private void UpdateActorGraphic()
    {
        // A redraw keeps a picture that has arrived. While one is still loading the field is null,
        // so another is asked for and the earlier one is dropped.
        if (_objActorGraphic is not null) return;
        if (GameDataManager.GetData<CDatasetActorData>(_baseId) is not { } row) return;

        var request = ++_graphicRequest;
        LoadFileManager.LoadAndInstantiate<SceneObject>(row.Img, _bgActorGraphic).Completed += graphic =>
        {
            // Loads may finish in any order; the number caught at the start tells whether this one
            // is still wanted.
            if (request == _graphicRequest) ShowActorGraphic(graphic);
            else graphic?.DestroyNow();
        };
    }

    private void ShowActorGraphic(SceneObject? graphic)
    {
        _objActorGraphic = graphic;
        if (graphic is not null) _bgActor.SetTrigger("Arrive");
    }

    private void OnBeginDrag(Pointer pointer)
    {
        _isDragging = true;

        // A quick flick may be over with the move that made it a drag, so it counts from the press.
        _clickPosition = pointer.PressPosition;
    }

    private void OnEndDrag(Pointer pointer)
    {
        if (!_isDragging) return;

        _isDragging = false;
        // Pressed at 300 and released at 180 gives -120: a drag to the left, which brings the next
        // actor. A drag straight up or down gives 0 and is ignored.
        var sideways = pointer.Position.X - _clickPosition.X;
        if (sideways != 0) ShiftActor(next: sideways < 0);
    }

    private void UpdateAfter(eErrCode answer)
    {
        // The reply's actor isn't compared with the shown one; the redraw reads the current data
        // whichever it was about.
        if (answer == eErrCode.eErrCode_Success) UpdateUI();
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_Upgrade_SC)]
    private void ProcesseActorUpgradeSc(Actor_Upgrade_SC reply) => UpdateAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Actor_RankUp_SC)]
    private void ProcesseActorRankUpSc(Actor_RankUp_SC reply) => UpdateAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Actor_Evolution_SC)]
    private void ProcesseActorEvolution(Actor_Evolution_SC reply) => UpdateAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Actor_SkillUp_SC)]
    private void ProcesseActorSkillUp(Actor_SkillUp_SC reply) => UpdateAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Actor_ChangeWeapon_SC)]
    private void ProcesseActorChangeWeapon(Actor_ChangeWeapon_SC reply) => UpdateAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Upgrade_SC)]
    private void ProcesseWeaponUpgradeSc(Weapon_Upgrade_SC reply) => UpdateAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_RankUp_SC)]
    private void ProcesseWeaponRankUpSc(Weapon_RankUp_SC reply) => UpdateAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Evolution_SC)]
    private void ProcesseWeaponEvolutionSc(Weapon_Evolution_SC reply) => UpdateAfter(reply.ErrCode);
}
