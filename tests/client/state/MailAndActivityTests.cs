using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class MailAndActivityTests : IDisposable
{
    private const eMailType SystemMail = eMailType.eMailType_System;

    private readonly StateRun _run = new();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Only_mail_whose_attachments_have_arrived_is_removed()
    {
        LogicMail.Instance.ExtractAllAndRemove(SystemMail);
        Assert.IsType<MailExtract_CS>(Assert.Single(_run.Sent));

        _run.Deliver(new MailExtract_SC { MailType = SystemMail, Results = { Result(5), Result(6, error: 1), Result(7) } });
        Assert.Equal(new MailRemove_CS { MailType = SystemMail, ActionType = 0, MailGuid = { 5, 7 } }, _run.Sent[1]);
        Assert.True(_run.Logged("Mail Result fail ,Index: 1"));

        _run.Deliver(new MailExtract_SC { Results = { Result(8) } });
        Assert.Equal(2, _run.Sent.Count);

        static ExtractResult Result(uint guid, int error = 0) =>
            new() { MailGuid = guid, ErrCode = error, Attachexs = { new ItemEx { Id = 1002, Num = guid } } };
    }

    [Theory]
    [InlineData("""{"OperationType": 12, "stageId": "x"}""", eOperationType.StageActivity, false)]
    [InlineData("""{"OperationType": "11"}""", eOperationType.Section, false)]
    [InlineData("""{"OperationType": 12.5}""", eOperationType.None, false)]
    [InlineData("""{"OperationType": null}""", eOperationType.None, false)]
    [InlineData("", eOperationType.None, false)]
    [InlineData("[12]", eOperationType.None, true)]
    [InlineData("""{"OperationType": """, eOperationType.None, true)]
    [InlineData("""{"a": 1, "a": 2}""", eOperationType.None, true)]
    public void An_activity_is_kept_whatever_its_parameters_are(string json, eOperationType kind, bool warned)
    {
        _run.Deliver(new NewActivity_PC { Activity = new() { Guid = 1, ActivityId = 7, JsonParam = json } });

        Assert.Equal(kind, LogicActivity.Instance.DataMgr.GetById(7)!.OperationType);
        Assert.Equal(warned, _run.Logged("are no JSON object"));
    }

    [Fact]
    public void Pages_of_a_ranking_add_up_until_its_activity_ends_or_begins_anew()
    {
        var ranks = LogicRank.Instance;
        _run.Deliver(new NewActivity_PC { Activity = new() { Guid = 1, ActivityId = 7 } });
        _run.Deliver(Page(7, 1), Page(7, 51), Page(7, 1), Page(8, 1), new DelActivity_PC { Guid = 2 });
        Assert.Equal((100, 50, 51u), (ranks.GetRankSize(7), ranks.GetRankSize(8), ranks.GetRankWorld(7, 51)?.Rank));

        _run.Deliver(new DelActivity_PC { Guid = 1 });
        Assert.Equal((0, 50), (ranks.GetRankSize(7), ranks.GetRankSize(8)));
        Assert.Equal(7u, LogicActivity.Instance.LastDelActivity?.Data.ActivityId);

        _run.Deliver(new NewActivity_PC { Activity = new() { Guid = 3, ActivityId = 8 } });
        Assert.Null(ranks.GetRankWorld(8, 1));

        static GetRankWorld_SC Page(uint activity, int first) => new()
        {
            ActivityId = activity, RankData = { Enumerable.Range(first, 50).Select(rank => new RankData { Rank = (uint)rank }) },
        };
    }
}
