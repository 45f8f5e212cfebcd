namespace LanternDrift.Client;

/// <summary>What every row of a ranking shows: a medal or the place, the level and the score.</summary>
public abstract class RankItemBase : Component
{
    [Bound] private Image _imgRank = null!;
    [Bound] private Label _textRank = null!;
    [Bound] private Label _textLv = null!;
    [Bound] private Label _textScore = null!;

    /// <summary>The medals, the first place's first.</summary>
    [Bound] protected List<Picture> _spriteRankList = [];

    protected uint _activityId;
    protected uint _rank;

    /// <summary>How many places from the top get a medal.</summary>
    protected abstract int MedalCount { get; }

    protected bool HasMedal => _rank >= 1 && _rank <= Math.Min(MedalCount, _spriteRankList.Count);

    protected virtual string PlaceText => $"{_rank}";

    /// <summary>From the fetched row of that place. Without one nothing changes.</summary>
    public void SetData(uint activityId, uint rank)
    {
        if (LogicRank.Instance.GetRankWorld(activityId, rank) is not { } row) return;

        SetData(activityId, rank, row.Name, row.Level, row.Score);
    }

    /// <param name="name">As the player has typed it.</param>
    public void SetData(uint activityId, uint rank, string name, long level, uint score)
    {
        _activityId = activityId;
        _rank = rank;

        _imgRank.SetActive(HasMedal);
        _textRank.SetActive(!HasMedal);
        if (HasMedal) _imgRank.Picture = _spriteRankList[(int)rank - 1];
        else _textRank.Text = PlaceText;

        _textLv.Text = UITools.GetLocalizeText("ui_general_7", level);
        _textScore.Text = $"{score}";
        UpdateRow(Markup.Literal(name));
    }

    /// <summary>Shows the name, and whatever else this kind of row has.</summary>
    protected abstract void UpdateRow(string name);
}
