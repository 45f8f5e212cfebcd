using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The player's own row under the list, with the way to where the score is made.</summary>
public sealed class RankItemMy : RankItemBase
{
    [Bound] private Label _textName = null!;
    [Bound] private Button _btnGo = null!;

    /// <summary>The last place that is shown as a number.</summary>
    [Bound] private uint _showNoInRank = 1000;

    /// <summary>The last sprite only stands for the other places, as the last frame does in the list.</summary>
    protected override int MedalCount => _spriteRankList.Count - 1;

    protected override string PlaceText => _rank > _showNoInRank ? UITools.GetLocalizeText("ui_general_26") : base.PlaceText;

    private ActivityData? Activity => LogicActivity.Instance.DataMgr.GetById(_activityId);

    public void Clear() => SetData(activityId: 0, rank: 0, name: "", level: 0, score: 0);

    public void OnBtnGo()
    {
        switch (Activity)
        {
            case { OperationType: eOperationType.Killer or eOperationType.StageActivity } activity:
                var stageId = activity.GetStageId();
                GoButton.Follow(0, eUIType.UIWorld, [BlockOf(stageId), stageId]);
                break;
            case { OperationType: eOperationType.Section }:
                GoButton.Follow(0, eUIType.UIWorld);
                break;
        }
    }

    protected override void OnCreate() => _btnGo.Clicked += OnBtnGo;

    protected override void UpdateRow(string name)
    {
        _textName.Text = name;
        _btnGo.SetActive(Activity?.TryGetOperationType(out _) ?? false);
    }

    private static int BlockOf(int stageId)
    {
        if (stageId == 0) return 0;

        return GameDataManager.FindData<CDatasetWorld_blockData>(block => block.Stage.Contains(stageId))?.ID ?? 0;
    }
}
