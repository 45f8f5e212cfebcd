/*
 * Draws one actor's card from its table row and, if the player owns the actor, from its growth.
 * Setting BaseId runs UpdateUI, which fills in name and pictures, then level, evolution, frame,
 * lock and rarity. An actor that isn't owned shows its starting level, a plain frame and the lock.
 * A tap runs CustomOnClick if there is one, and otherwise opens the actor's screen.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>An actor's card. A tap opens the actor's screen. Its template is UI/Common/KeeperCard.include.</summary>
public sealed class ActorIconItem : Component
{
    /// <summary>
    /// Stands in for rarities that have no frame of their own, and for actors that aren't owned.
    /// </summary>
    private const int PlainFrame = 1;

    [Bound] private Button _btnClick = null!;
    [Bound] private List<Image> _imgRarityList = [];
    [Bound] private List<Image> _imgEvoList = [];
    [Bound] private Image _imgWeaponType = null!;
    [Bound] private Image _imgDmgType = null!;
    [Bound] private Image _imgActor = null!;
    [Bound] private Image _imgFrameBg = null!;
    [Bound] private Image? _imgMask;
    [Bound] private Image _imgFrameTop = null!;
    [Bound] private Label _textLv = null!;
    [Bound] private Label _textName = null!;
    [Bound] private SceneObject _bgLock = null!;

    /// <summary>
    /// These paths tell which picture each image shows at present. ChangeRawImage takes them by
    /// reference, so each image needs a field of its own.
    /// </summary>
    private string _currentWeaponTypePath = "";
    private string _currentDmgTypePath = "";
    private string _currentActorPath = "";
    private string _currentFrameBgPath = "";
    private string _currentFrameTopPath = "";
    private uint _baseId;

    /// <summary>Setting it draws the card.</summary>
    public uint BaseId
    {
        get => _baseId;
        set
        {
            _baseId = value;
            UpdateUI();
        }
    }

    /// <summary>Takes the place of opening the actor's screen.</summary>
    public Action? CustomOnClick { get; set; }

    public void UpdateUI()
    {
        var row = GameDataManager.GetData<CDatasetActorData>(_baseId);
        // With no row for the id, name and pictures stay as they were, while the rarity counts as
        // 0 below.
        if (row is { } known) ShowIdentity(known);

        var rarity = row?.Rarity ?? 0;
        var actor = LogicActor.Instance.DataMgrBaseId.Get(_baseId);
        var growth = GrowthState.Of(actor);
        _textLv.Text = UITools.GetLocalizeText("ui_actor_2", growth.Lv);
        SetEvoLv(growth.EvoLv, rarity);
        // Only the frame hides the rarity of an actor that isn't owned: 0 leads to the plain
        // frame, while SetRarity below still gets the true figure.
        SetFrame(actor is null ? 0 : rarity);
        SetLock(actor is null);
        SetRarity(rarity);
    }

    /// <param name="rarity">Makes no difference: the petals look the same on every card.</param>
    public void SetEvoLv(uint evoLv, int rarity) => _imgEvoList.ShowFirst((long)evoLv - GlobalDefine.DefaultActorEvo);

    public void SetFrame(int rarity)
    {
        // Rarity 2 gives frame 1 and rarity 3 gives frame 3; 0 and anything above MaxRarity give
        // frame 1 too.
        var frame = rarity is >= 3 and <= GlobalDefine.MaxRarity ? rarity : PlainFrame;
        var basePath = $"AddressableBundle/Icon/UI/ActorListFrame_Base{frame}.png";
        var topPath = $"AddressableBundle/Icon/UI/ActorListFrame_Top{frame}.png";
        // The mask takes the same picture as the base and has no path of its own, so it is checked
        // against the base's path. This must come before the next call, which brings that path up
        // to date; after it, the two would match and the mask would keep its old picture.
        if (basePath != _currentFrameBgPath) UITools.SetRawImage(_imgMask, basePath, hideWhenFailed: true);
        UITools.ChangeRawImage(_imgFrameBg, ref _currentFrameBgPath, basePath);
        UITools.ChangeRawImage(_imgFrameTop, ref _currentFrameTopPath, topPath);
    }

    public void SetRarity(int rarity) => _imgRarityList.ShowFirst(rarity);

    public void SetLock(bool isLocked) => _bgLock.Active = isLocked;

    public void OnClick()
    {
        if (CustomOnClick is { } custom) custom();
        else UIActor.Open(_baseId);
    }

    protected override void OnCreate() => _btnClick.Clicked += OnClick;

    private void ShowIdentity(in CDatasetActorData row)
    {
        var weaponTypePath = UITools.GetWeaponTypeImgPath((eWeaponType)row.WeaponType);
        var dmgTypePath = UITools.GetDmgTypeImgPath((eDamageType)row.DMType);
        _textName.Text = UITools.GetLocalizeText(row.Name);
        UITools.ChangeRawImage(_imgActor, ref _currentActorPath, row.Icon);
        UITools.ChangeRawImage(_imgWeaponType, ref _currentWeaponTypePath, weaponTypePath);
        UITools.ChangeRawImage(_imgDmgType, ref _currentDmgTypePath, dmgTypePath);
    }
}
