using static LanternDrift.Records.GlobalDefine;

namespace LanternDrift.Client;

/// <summary>The cards of a new level or of a support, above what the squad carries. The battle stands still for them.</summary>
public sealed class UIBattleSelection : Component
{
    private const int WeaponGuide = 10;
    private const int SupportGuide = 20;

    private readonly List<UIBattleSelectionItem> _items = [];
    private readonly List<int> _actorIDs = [];
    private readonly Random _randomTool = Chance.Random;

    [Bound] private Label _textTitle = null!;
    [Bound] private SceneObject _root = null!;
    [Bound] private UIBattleSelectionItem _item = null!;
    [Bound] private List<Image> _actorIcons = [];
    [Bound] private List<WeaponIconItem> _nowWeapons = [];
    [Bound] private List<WeaponIconItem> _nowSupplys = [];

    /// <summary>Support choices that were asked for while other cards lay on the table.</summary>
    private int _waitingSupports;

    private bool _showsSupports;

    /// <summary>Nothing that is picked after the last creature of the last section would ever be used.</summary>
    private static bool IsWorthChoosing =>
        LogicWorld.Instance._BattleSelectList.Count > 0
        && !(World.Instance is { _ReadySuccessEnd: true } && LogicWorld.Instance._IsFinalSection);

    /// <summary>Offers the members who still wait, and weapons in the places that they leave.</summary>
    public void SetupWeapons()
    {
        if (!IsWorthChoosing) return;

        var level = UIBattle.Instance?._BattleLevel ?? 1;
        var members = ChoiceRules.NewMembers().ToList();
        var weapons = ChoiceRules.Weapons(level, _randomTool).Take(BattleCommonSelectMax - members.Count).ToList();
        if (members.Count + weapons.Count == 0) return;

        _showsSupports = false;
        Open(UITools.GetLocalizeText("label_choice_level", level));
        foreach (var actorID in members)
            AddCard().SetupNewActor(actorID);

        foreach (var weapon in weapons)
            AddCard().Setup(weapon.FromActor, weapon, linkActor: true);

        Explain(WeaponGuide);
    }

    /// <summary>Offers supports, as soon as the cards that may lie on the table have been picked from.</summary>
    public void SetupSupportItem()
    {
        _waitingSupports++;
        OpenWaitingSupport();
    }

    public void AddActor(Actor actor)
    {
        var icon = _actorIcons.ElementAtOrDefault(_actorIDs.Count);
        _actorIDs.Add(actor._ID);
        if (BattleRows.Actor(actor._ID) is not { } row) return;

        UITools.SetRawImage(icon, row.SmallIcon);
        icon.SetActive(true);
    }

    /// <summary>Shows what the squad carries. That only grows, so no icon is ever hidden again.</summary>
    public void UpdateRing()
    {
        var freeWeapons = new Queue<WeaponIconItem>(_nowWeapons);
        var freeSupports = new Queue<WeaponIconItem>(_nowSupplys);
        foreach (var item in LogicWorld.Instance._BattleSelectList.Where(item => item.ToActor != 0))
        {
            if (LogicWorld.Instance.GetArsenalWeaponData(item.ToActor, item.WeaponGUID, item.WeaponID) is not { } entry) return;
            if (!(item.SupportItem ? freeSupports : freeWeapons).TryDequeue(out var icon)) continue;

            icon.ShowCarried(item.ToActor, entry.Value);
            icon.SetEnableEvo(false);
        }
    }

    public void RandomSelect() => ChoiceCard.PickAny(_items, _randomTool);

    /// <summary>For a chest that lies over the cards: they may offer levels that it has given meanwhile.</summary>
    internal void DealAgain()
    {
        if (!SceneObject.Active) return;

        SceneObject.Active = false;
        if (_showsSupports) OfferSupports();
        else SetupWeapons();

        if (!SceneObject.Active) UIBattle.Instance?.ContinueAfterPick();
    }

    internal void OpenWaitingSupport()
    {
        while (_waitingSupports > 0 && UIBattle.Instance is { CanOpenChoice: true })
        {
            _waitingSupports--;
            OfferSupports();
        }
    }

    protected override void OnCreate()
    {
        _item.SetActive(false);
        foreach (var icon in _nowWeapons.Concat(_nowSupplys))
            icon.SetActive(false);
    }

    protected override void OnEnable() => World.SetPause(true, false);

    protected override void OnDisable() => World.SetPause(false, true);

    private static void Explain(int guide)
    {
        if (UIBattle.Instance is { } hud) UIGuide.OpenGuide(hud, guide);
    }

    private void OfferSupports()
    {
        if (!IsWorthChoosing) return;

        var supports = ChoiceRules.Supports(_randomTool).Take(BattleCommonSelectMax).ToList();
        if (supports.Count == 0) return;

        _showsSupports = true;
        Open(UITools.GetLocalizeText("label_choice_support"));
        foreach (var support in supports)
            AddCard().Setup(support.FromActor, support, linkActor: !support.StageDefault);

        Explain(SupportGuide);
    }

    private void Open(string title)
    {
        _root.DestroyAllChildren();
        _items.Clear();

        SceneObject.Active = true;
        _textTitle.Text = title;
        UpdateRing();
    }

    private UIBattleSelectionItem AddCard()
    {
        var card = _root.AddCloneChild(_item);
        card._Parent = SceneObject;
        card.SceneObject.Name = $"WeaponItem{_root.Children.Count}";
        _items.Add(card);
        return card;
    }
}
