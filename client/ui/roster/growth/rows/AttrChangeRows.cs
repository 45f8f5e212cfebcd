namespace LanternDrift.Client;

/// <summary>
/// Attributes as they are and as a step of growth would make them. Its template is UI/Common/AttrChangeRows.include.
/// </summary>
public sealed class AttrChangeRows : Component
{
    [Bound] private List<SceneObject> _textBgAttrList = [];
    [Bound] private List<Label> _textAttrNameList = [];
    [Bound] private List<Label> _textAttr1List = [];
    [Bound] private List<Label> _textAttr2List = [];
    [Bound] private List<Image> _imgAttrArrowList = [];

    /// <summary>Shows as many as there are rows. One that stays the same gets no arrow and no second number.</summary>
    public void Show(IEnumerable<(AttrText Old, AttrText New)> changes)
    {
        var shown = changes.Take(_textBgAttrList.Count).ToList();
        _textBgAttrList.ShowFirst(shown.Count);
        foreach (var (row, change) in shown.Index())
        {
            var differs = change.Old != change.New;
            _textAttrNameList[row].Text = change.Old.Name;
            _textAttr1List[row].Text = change.Old.Text;
            _textAttr2List[row].Text = differs ? change.New.Text : "";
            _textAttr2List[row].SetActive(differs);
            _imgAttrArrowList[row].SetActive(differs);
        }
    }
}
