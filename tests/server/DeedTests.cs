using Google.Protobuf;
using static Msg.eTaskRequireType;

namespace LanternDrift.Tests;

/// <summary>What a player does counts for the tasks that ask for it. The guids are those of full.json.</summary>
public sealed class DeedTests
{
    private const uint StoryBlock = 1001;
    private const uint TenDraw = 2;
    private const int DarkPier = 101;
    private const int FirstLeg = 10101;
    private const int Lantern = 2001;
    private const int Whetstone = 2011;

    public static TheoryData<eTaskRequireType, int, int, IMessage[]> Deeds => new()
    {
        { eTaskRequireType_ActorUpgradeAccu, 0, 1, [new Actor_Upgrade_CS { Guid = 5, UseItem1 = Items(Lantern, 2) }] },
        { eTaskRequireType_WeaponUpgradeAccu, 0, 1, [new Weapon_Upgrade_CS { Guid = 14, UseItem1 = Items(Whetstone, 2) }] },
        { eTaskRequireType_DisAssemble, 0, 2, [new Weapon_Disassemble_CS { Guid = { 16, 17 } }] },
        { eTaskRequireType_GachaAccu, 0, 10, [new Quel_Lottery_Play_CS { LotteryId = TenDraw }] },
        { eTaskRequireType_PassSection, FirstLeg, 1, [.. Won(1)] },
        { eTaskRequireType_PassSection, 0, 2, [.. Won(1), .. Won(2)] },
        { eTaskRequireType_StageKillMobAccu, 0, 60, [.. Won(1), .. Won(2)] },
        { eTaskRequireType_StageKillMobAccu, DarkPier, 60, [.. Won(1), .. Won(2)] },
        { eTaskRequireType_StageKillMobAccu, 0, 0, [.. Won(1, isSweep: true)] },
        { eTaskRequireType_PassStage, DarkPier, 0, [.. Won(1)] },
        { eTaskRequireType_PassStage, DarkPier, 1, [.. Won(1), .. Won(2)] },
        { eTaskRequireType_PassStage, DarkPier + 1, 0, [.. Won(1), .. Won(2)] },
        { eTaskRequireType_PasBlockAnyOneStage, (int)StoryBlock, 1, [.. Won(1), .. Won(2)] },
        { eTaskRequireType_ActorUpgrade, 2, 1, [new Actor_Upgrade_CS { Guid = 5, UseItem1 = Items(Lantern, 10) }] },
        { eTaskRequireType_WeaponUpgrade, 2, 1, [new Weapon_Upgrade_CS { Guid = 16, UseItem1 = Items(Whetstone, 10) }] },
    };

    [Theory]
    [MemberData(nameof(Deeds))]
    public void A_deed_counts_for_the_task_that_asks_for_it(
        eTaskRequireType kind, int subject, int count, IMessage[] requests)
    {
        using var server = TestServer.With(tables => tables.Set(new CDatasetTaskData
        {
            ID = 1, Type = 1, ConditionType = (int)kind, ConditionValue = [subject], ConditionCount = [100],
        }));
        var client = server.LogIn();
        var before = server.Player.Tasks.Single().Progress;
        foreach (var request in requests)
        {
            client.Send(request);
            client.ReadAll();
        }

        Assert.Equal(count, server.Player.Tasks.Single().Progress - before);
    }

    private static Item Items(uint id, uint count) => new() { Id = id, Num = count };

    private static IMessage[] Won(uint node, bool isSweep = false)
    {
        var start = new Stage_Start_CS { BlockId = StoryBlock, StageId = DarkPier, OrderId = node, TeamId = 1 };
        var result = new Stage_Complete_CS
        {
            BlockId = StoryBlock, StageId = DarkPier, OrderId = node, TeamId = 1, Passed = 1, KillCount = 30,
        };
        if (!isSweep) result.BattleLv = 2;
        return [start, result];
    }
}
