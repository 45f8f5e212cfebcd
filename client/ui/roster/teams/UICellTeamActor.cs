/*
 * Draws one member with weapon and gear, starting from nothing but a base id. Setting BaseId runs
 * UpdateUI, which looks the actor up once and hands it, or null, to the three update methods, so
 * each of them has to cope with null. Presses open other screens, and their handlers read _baseId
 * or the parent's TeamId at that moment. The card itself saves nothing: UITeamActor reads BaseId
 * back from it.
 */
namespace LanternDrift.Client;

/// <summary>The card on one seat of a team. On an empty seat it can't be seen, but still takes presses.</summary>
public sealed class UICellTeamActor : Component
{
    [Bound] private UITeamActor _parent = null!;
    [Bound] private Button _btnClick = null!;
    [Bound] private WidgetGroup _canvasGroup = null!;
    [Bound] private SceneObject _bg = null!;
    [Bound] private UIActorIcon _uiActorIcon = null!;
    [Bound] private UICellTeamWeapon _cellTeamWeapon = null!;
    [Bound] private List<UICellTeamWeapon> _equipList = [];

    private uint _baseId;

    [Bound] public DropDrag dropDrag { get; set; } = null!;

    /// <summary>The member; 0 for nobody. Setting it redraws the card.</summary>
    public uint BaseId
    {
        get => _baseId;
        set
        {
            // There is no check for an equal value, because setting the same id again is how a new
            // level, rank or weapon gets onto the card.
            _baseId = value;
            UpdateUI();
        }
    }

    public void SetBlockRaycast(bool blocks) => _canvasGroup.BlocksPointer = blocks;

    public void UpdateUI()
    {
        var actor = LogicActor.Instance.DataMgrBaseId.Get(_baseId);
        UpdateActor(actor);
        UpdateWeapon(actor);
        UpdateEquip(actor);
    }

    protected override void OnCreate() => _btnClick.Clicked += () => UITeamActorList.Open(_parent.TeamId);

    private void UpdateActor(ActorObj? actor)
    {
        _bg.Active = actor is not null;
        if (actor is not null) _uiActorIcon.SetupSmall((int)_baseId, actorObj: true);
    }

    private void UpdateWeapon(ActorObj? actor)
    {
        // An empty seat or a missing weapon ends up as base id 0, for which the cell hides its
        // icon.
        var weapon = LogicWeapon.Instance.DataMgrGuid.Get(actor?.WeaponGuid ?? 0);
        _cellTeamWeapon.SetWeapon(weapon?.Guid ?? 0, weapon?.Baseid ?? 0, OnWeaponClick);
    }

    private void UpdateEquip(ActorObj? actor)
    {
        // The gear is listed in the actor's data row and not in the owned actor, so without a row
        // no gear cell is shown.
        if (GameDataManager.GetData<CDatasetActorData>(_baseId) is not { } row)
        {
            _equipList.ShowFirst(0);
            return;
        }

        var rank = actor?.Rank ?? GlobalDefine.DefaultActorRank;
        // Pieces and needed ranks are paired by position, and the shorter list sets the number of
        // cells: 3 pieces with 2 ranks show 2. Zip below stops at the same point.
        _equipList.ShowFirst(Math.Min(row.SubWeapon.Count, row.SubWeaponRank.Count));
        foreach (var (cell, weaponId, neededRank) in _equipList.Zip(row.SubWeapon, row.SubWeaponRank))
            cell.SetEquip((uint)weaponId, isLock: rank < neededRank, OnEquipClick);
    }

    private void OnWeaponClick(ulong weaponGuid, uint weaponBaseId, bool isLock) => UIWeaponSwap.Open(_baseId);

    private void OnEquipClick(ulong weaponGuid, uint weaponBaseId, bool isLock) => UIActor.OpenGear(_baseId, weaponBaseId);
}
