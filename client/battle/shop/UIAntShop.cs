/*
 * Offers the buildings of the data table in a scroll view with tabs. OnStart wires the exit button
 * and the toggles, then shows the first tab. ShowTab empties the list and, for the buildings tab
 * alone, walks the table with AddRow, which clones the template row for each record. Buying
 * happens in the row itself, which closes this panel afterwards.
 */
namespace LanternDrift.Client;

/// <summary>Lists every kind of building at its first level. In a battle, the chosen one is put where the camera looks.</summary>
public sealed class UIAntShop : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIAntShop/UIAntShop" + Template.Extension;

    private const int BuildingsTab = 0;
    private const int FirstLevel = 1;

    private readonly List<Toggle> _toggles = [];

    [Bound] private Button _buttonExit = null!;
    [Bound] private SceneObject _toggleRoot = null!;
    [Bound] private ScrollView _scrollView = null!;
    [Bound] private UIAntShopBuildingItem _buildingItem = null!;
    [Bound] private Label _textEmpty = null!;

    private SceneObject Rows => _scrollView.Content.SceneObject;

    public static void Open() => UIManager.OpenUIPanel<UIAntShop>(Address);

    protected override void OnStart()
    {
        _buildingItem.SetActive(false);
        _buttonExit.Clicked += Close;
        // Children without a Toggle drop out before the numbering, so a tab's number is its place
        // among the toggles, not among the children.
        _toggles.AddRange(_toggleRoot.Children.Select(static child => child.Get<Toggle>()).OfType<Toggle>());
        foreach (var (tab, toggle) in _toggles.Index())
        {
            toggle.Changed += on =>
            {
                if (on) ShowTab(tab);
            };
        }

        // Set silently so that the handler above does not fill the list as well as the call below.
        // At least one toggle must exist.
        _toggles[BuildingsTab].SetSilently(true);
        ShowTab(BuildingsTab);
    }

    private void ShowTab(int tab)
    {
        _scrollView.Emptied();
        if (tab == BuildingsTab) GameDataManager.LoopTable<CDatasetBuildingData>(AddRow);
        // Counted after the filling, so the notice covers both a tab without content and an empty
        // table.
        _textEmpty.SetActive(Rows.Children.Count == 0);
    }

    /// <returns>False, so that the walk over the table goes on.</returns>
    private bool AddRow(CDatasetBuildingData building)
    {
        Rows.AddCloneChild(_buildingItem).SetBuildingData(building, FirstLevel);
        return false;
    }
}
