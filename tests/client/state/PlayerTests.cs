using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class PlayerTests : IDisposable
{
    private readonly StateRun _run = new(("var_int", "{ID: 5, Value: 200}"));

    private static LogicPlayer Player => LogicPlayer.Instance;

    public void Dispose() => _run.Dispose();

    // The next point is announced for second 40, the maximum is 100, and the table's interval is 200 seconds.
    [Theory]
    [InlineData(10, 0, 10, 40, 40 + 200 * 89)]
    [InlineData(10, 41, 11, 199, 199 + 200 * 88)]
    [InlineData(10, 690, 14, 150, 150 + 200 * 85)]
    [InlineData(98, 5000, 100, 0, 0)]
    [InlineData(130, 5000, 130, 0, 0)]
    public void Energy_comes_back_at_its_pace_up_to_its_maximum(int stored, int after, uint energy, uint next, uint full)
    {
        _run.Deliver(Attr(eAttrID.eAttrID_Energy, stored), new GetEnergyInfo_SC { MaxEnergy = 100, NextAutoRecoverTime = 40 });
        _run.Clock.Advance(TimeSpan.FromSeconds(after));

        Assert.Equal(energy, Player.GetEnergy());
        Assert.Equal(energy, LogicItem.Instance.DataMgr.GetAmountByBaseId(AttributeIds.Energy));
        Assert.Equal((next, full), (Player.GetEnergyRecoverRemainTime(false), Player.GetEnergyRecoverRemainTime(true)));
    }

    [Fact]
    public void Only_the_last_energy_reply_leads_to_another_request()
    {
        _run.Deliver(new GetEnergyInfo_SC { NextAutoRecoverTime = 5 }, new GetEnergyInfo_SC { NextAutoRecoverTime = 20 });
        _run.Step(29, seconds: 1);
        Assert.Empty(_run.Sent);

        _run.Step(100, seconds: 1);
        Assert.IsType<GetEnergyInfo_CS>(Assert.Single(_run.Sent));
    }

    [Fact]
    public void A_finished_tutorial_sends_both_words_once()
    {
        _run.Deliver(new PlayerInfo_SC { Guide = { 0b100ul } });
        foreach (var id in new[] { -1, 0, 2, 128, 64, 64, 63 })
            Player.SetGuideFinish(id);

        Assert.Equal(
            [new SetGuide_CS { Guide1 = 4, Guide2 = 1 }, new SetGuide_CS { Guide1 = 4 | 1ul << 63, Guide2 = 1 }],
            _run.Sent);
        Assert.Equal([2, 63, 64], Enumerable.Range(-70, 300).Where(Player.CheckGuide));
    }

    [Fact]
    public void A_refused_guide_reply_does_not_start_the_tutorials_anew()
    {
        _run.Deliver(new PlayerInfo_SC { Guide = { 0b100ul } }, new SetGuide_SC { Result = eErrCode.eErrCode_Param });
        Player.ResetGuide();
        Assert.True(Player.CheckGuide(2));

        _run.Deliver(new SetGuide_SC { Guide1 = 0, Guide2 = 0 });
        Assert.False(Player.CheckGuide(2));
    }

    [Fact]
    public void A_counter_list_that_was_handed_out_shows_later_values()
    {
        const eNumberType renames = eNumberType.eNumberType_ChangeName;
        _run.Deliver(new Number_SC { Type = renames, Num = { 1, 2 } });
        var list = Player.GetNumbers(renames);
        _run.Deliver(new Number_PC { Type = renames, Num = { 7 } });

        Assert.Equal([7], list);
        Assert.Equal([0, 7, 0], new[] { -1, 0, 1 }.Select(index => Player.GetNumbers(renames, index)));
    }

    [Fact]
    public void The_time_of_the_first_login_outlasts_later_logins_and_a_new_name()
    {
        Assert.False(Player.GetFirstLoginTime(out _));
        _run.Deliver(new PlayerInfo_SC { Name = "Marin" });
        var first = _run.Clock.GetLocalNow().DateTime;
        _run.Clock.Advance(TimeSpan.FromDays(3));
        _run.Deliver(new PlayerInfo_SC { Name = "Marin" }, new ChangePlayerName_SC { ChangeName = "Old Salt" });

        Assert.Equal("Old Salt", Player.PlayerInfo!.Name);
        Assert.True(Player.GetFirstLoginTime(out var time));
        Assert.Equal(first, time);
    }

    [Fact]
    public void A_login_asks_again_only_for_the_conditions_that_were_not_reached()
    {
        var unlocks = LogicUnlock.Instance;
        unlocks.RequestNetMsg();
        _run.Deliver(new CheckConditions_SC
        {
            Conditons = { new ConditonState { ConditionId = 3, IsReach = true }, new ConditonState { ConditionId = 4 } },
        });
        unlocks.RequestNetMsg();
        unlocks.SendCheckCondition([3], null, ignoreIsReached: true);
        unlocks.SendCheckCondition([3, 3], [9], ignoreIsReached: false);

        Assert.Equal(
            [new() { ConditionIds = { 4 } }, new() { ConditionIds = { 3, 3 }, PkgParams = { 9 } }],
            _run.Sent.Cast<CheckConditions_CS>());
    }

    private static PlayerInfoUpdate_SC Attr(eAttrID id, long value) =>
        new() { Attrs = { new PlayerAttr { AttrId = (uint)id, AttrValue = value } } };
}
