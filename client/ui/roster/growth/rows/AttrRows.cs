namespace LanternDrift.Client;

/// <summary>Attributes by name and value, one a row. Its template is UI/Common/AttrRows.include.</summary>
public sealed class AttrRows : Component
{
    [Bound] private List<SceneObject> _bgAttrList = [];
    [Bound] private List<Label> _textAttrNameList = [];
    [Bound] private List<Label> _textAttrValueList = [];

    private int RowCount => Math.Min(_bgAttrList.Count, Math.Min(_textAttrNameList.Count, _textAttrValueList.Count));

    /// <summary>Shows as many as there are rows, and hides the rows that are left over.</summary>
    public void Show(IEnumerable<AttrText> attrs)
    {
        var shown = attrs.Take(RowCount).ToList();
        _bgAttrList.ShowFirst(shown.Count);
        foreach (var (row, attr) in shown.Index())
        {
            _textAttrNameList[row].Text = attr.Name;
            _textAttrValueList[row].Text = attr.Text;
        }
    }

    public void ShowWeapon(WeaponObj weapon) => Show(AttrText.AllOfWeapon(weapon.Baseid, weapon.Lv, weapon.Rank));
}
