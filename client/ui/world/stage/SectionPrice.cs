namespace LanternDrift.Client;

/// <summary>What a section costs, on the button that sets out for it. It is red while the player can't pay.</summary>
public sealed class SectionPrice : Component
{
    private const float SecondsBetweenChecks = 1;

    private static readonly Color _tooDear = new(1, 0, 0, 1);

    [Bound] private Image _sectionCostIcon = null!;
    [Bound] private Label _sectionCostNum = null!;

    /// <summary>The amount's own, while the player can pay.</summary>
    private Color? _sectionCostNumColor;

    private CDatasetStage_sectionData _section;
    private float _secondsSinceCheck;

    public void Show(CDatasetStage_sectionData section)
    {
        if (GameDataManager.GetData<CDatasetItemData>(section.CostItem) is not { } item) return;

        _section = section;
        UITools.SetRawImage(_sectionCostIcon, item.Icon, hideWhenFailed: true);
        _sectionCostNum.Text = $"{section.CostCount}";
        Colour();
    }

    // Energy comes back while the player waits here, and no message tells of it.
    protected override void OnUpdate()
    {
        _secondsSinceCheck += Time.UnscaledDelta;
        if (_secondsSinceCheck < SecondsBetweenChecks) return;

        _secondsSinceCheck = 0;
        Colour();
    }

    private void Colour()
    {
        _sectionCostNumColor ??= _sectionCostNum.Color;
        _sectionCostNum.Color = LogicWorld.CanPay(_section) ? _sectionCostNumColor.Value : _tooDear;
    }
}
