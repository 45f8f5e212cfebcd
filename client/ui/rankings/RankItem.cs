namespace LanternDrift.Client;

/// <summary>A row of the ranking's list.</summary>
public sealed class RankItem : RankItemBase
{
    [Bound] private Image _imgFrame = null!;

    /// <summary>One for each medal, and last that of all other places.</summary>
    [Bound] private List<Picture> _spriteFrameList = [];

    /// <summary>One for each frame, in a colour that suits it.</summary>
    [Bound] private List<Label> _textNameList = [];

    protected override int MedalCount => _spriteFrameList.Count - 1;

    protected override void UpdateRow(string name)
    {
        var frame = HasMedal ? (int)_rank - 1 : _spriteFrameList.Count - 1;
        _imgFrame.Picture = _spriteFrameList.ElementAtOrDefault(frame);
        for (var i = 0; i < _textNameList.Count; i++)
        {
            _textNameList[i].SetActive(i == frame);
            if (i == frame) _textNameList[i].Text = name;
        }
    }
}
