/*
 * Shows the rules and the odds of one pool as two pages, of which the toggles show one at a time.
 * OpenGachaDetails finds the pool by its place in the list and passes its odds to SetData. That
 * runs ShowBlock twice over the same odds, and the column function given to it decides which items
 * belong to the block: ActorColumns or WeaponColumns. The heights that come back set the height of
 * the scrolled odds page.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The rules of the draws, and the chance of every keeper and weapon in one pool.</summary>
public sealed class UIGachaDetails : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIGacha/UIGachaDetails" + Template.Extension;

    [Bound] private Button _btnClose = null!;
    [Bound] private Toggle _toggleRules = null!;
    [Bound] private Toggle _toggleObbs = null!;
    [Bound] private WidgetGroup _viewRules = null!;
    [Bound] private WidgetGroup _viewOdds = null!;
    [Bound] private ScrollView _scrollRectRules = null!;
    [Bound] private ScrollView _scrollRectOdds = null!;

    [Bound] private Box _viewActorOdds = null!;
    [Bound] private ScrollView _scrollRectActorOdds = null!;
    [Bound] private UIGachaOddsCell _templateActorOdds = null!;

    [Bound] private Box _viewWeaponOdds = null!;
    [Bound] private ScrollView _scrollRectWeaponOdds = null!;
    [Bound] private UIGachaOddsCell _templateWeaponOdds = null!;

    /// <summary>
    /// For the rows of items below GlobalDefine.MaxRarity.
    /// </summary>
    [Bound] public Color NormalColor { get; set; } = Color.White;

    /// <summary>
    /// For the rows of items at GlobalDefine.MaxRarity or above.
    /// </summary>
    [Bound] public Color FiveStarColor { get; set; } = Color.White;

    /// <summary>The height of the odds page beyond that of its two blocks.</summary>
    [Bound] public float OddsViewInterval { get; set; } = 30;

    /// <summary>False, and nothing opens, when there is no such pool.</summary>
    public static bool OpenGachaDetails(int lotteryIndex)
    {
        if (!LogicGacha.Instance.TryGetLotteryData(lotteryIndex, out var pair)) return false;

        UIManager.OpenUIPanel<UIGachaDetails>(Address, panel => panel.SetData(GachaOdds.Of(pair.first)));
        return true;
    }

    public void SetData(List<GachaOdds> odds)
    {
        var actorsHeight = ShowBlock(_viewActorOdds, _scrollRectActorOdds, _templateActorOdds, odds, ActorColumns);
        var weaponsHeight = ShowBlock(_viewWeaponOdds, _scrollRectWeaponOdds, _templateWeaponOdds, odds, WeaponColumns);
        // A hidden block counts as 0. With actors 400 high, no weapons and an interval of 30, the
        // page is 30 + 400 + 0 = 430 high.
        _scrollRectOdds.Content.Height = OddsViewInterval + actorsHeight + weaponsHeight;
    }

    protected override void OnCreate()
    {
        _btnClose.Clicked += Close;
        // The two handlers mirror each other: rules switched on and odds switched off both ask for
        // the rules page, so the order in which the toggles report doesn't matter.
        _toggleRules.Changed += isOn => ShowPage(rules: isOn);
        _toggleObbs.Changed += isOn => ShowPage(rules: !isOn);
    }

    /// <summary>Null for an item that is no keeper.</summary>
    private static string[]? ActorColumns(CDatasetItemData item)
    {
        if (item.Actor() is not { } actor) return null;

        var weapon = GameDataManager.GetData<CDatasetWeaponData>(actor.DefaultWeapon);
        // There are two fallbacks: question marks when the default weapon has no row, and the text
        // of ui_general_23 below when the row's name gives an empty text.
        var weaponName = weapon is { } row ? UITools.GetLocalizeText(row.Name) : "？？？";
        return [UITools.GetLocalizeText(actor.Name), weaponName != "" ? weaponName : UITools.GetLocalizeText("ui_general_23")];
    }

    /// <summary>Null for an item that is no weapon.</summary>
    private static string[]? WeaponColumns(CDatasetItemData item)
    {
        if (item.Weapon() is not { } weapon) return null;

        var kind = UITools.GetFilterName_WeaponType((eWeaponType)weapon.WeaponType);
        var damage = DamageName((eDamageType)weapon.DMType);
        // Only logged. The weapon still gets its row, with the nameless column empty.
        if (kind == "" || damage == "")
            Log.Error($"Weapon {weapon.ID}: its WeaponType {weapon.WeaponType} or DMType {weapon.DMType} has no name.");

        return [UITools.GetLocalizeText(weapon.Name), kind, damage];
    }

    /// <summary>
    /// A type without a case passes null as its key. WeaponColumns reports the weapon if the text
    /// comes back empty.
    /// </summary>
    private static string DamageName(eDamageType type) => UITools.GetLocalizeText(type switch
    {
        eDamageType.Support => "ui_filter_17",
        eDamageType.Mass => "ui_attributes_19",
        eDamageType.Air => "ui_attributes_21",
        eDamageType.Heat => "ui_attributes_22",
        eDamageType.Freeze => "ui_attributes_23",
        eDamageType.Electricity => "ui_attributes_24",
        eDamageType.Poison => "ui_attributes_25",
        _ => null,
    });

    private void ShowPage(bool rules)
    {
        _viewRules.SetVisible(rules);
        _viewOdds.SetVisible(!rules);
        // Both pages go back to their start, so neither reopens at an old scroll position.
        _scrollRectRules.Offset = Vector2.Zero;
        _scrollRectOdds.Offset = Vector2.Zero;
    }

    /// <summary>Lists the items that have columns in this block, and gives its height. Without any it is hidden.</summary>
    private float ShowBlock(
        Box block, ScrollView list, UIGachaOddsCell template, List<GachaOdds> odds, Func<CDatasetItemData, string[]?> columnsOf)
    {
        var rows = list.Content.SceneObject;
        // Rows of an earlier call must go first. They would mix with the new ones, and the count
        // below would keep a block without items visible.
        rows.DestroyAllChildren();
        foreach (var (item, percent) in odds)
        {
            if (columnsOf(item) is not { } columns) continue;

            // The string constructor throws on a negative count, so a rarity below 0 gives no
            // stars. A rarity of 4 gives ★★★★.
            var stars = new string('★', Math.Max(0, item.Rarity));
            var color = item.Rarity >= GlobalDefine.MaxRarity ? FiveStarColor : NormalColor;
            var row = template.Copy(rows);
            row.SetActive(true);
            // The cell pairs texts with its labels in order and drops any surplus. An actor row
            // has four texts and a weapon row five, so each template needs that many labels. A
            // percent of 1.5 is written with three decimals, as 1.500%.
            row.SetData([stars, .. columns, $"{percent:F3}%"], color, isUp: false);
        }

        block.SetActive(rows.Children.Count > 0);
        // The list becomes as tall as all its rows, which leaves the scrolling to the page around
        // both blocks.
        list.Box.Height = list.Content.Height;
        return block.IsActive() ? block.Height : 0;
    }
}
