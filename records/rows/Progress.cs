namespace LanternDrift.Records;

public struct CDatasetTaskData : IRecord
{
    public int ID;
    public int Type;
    public SStr Name;
    public int Weight, Unlock, ClosingTime, ConditionType;
    public SVecI ConditionValue, ConditionCount, RewardItem, RewardCount;
    public int RewardDrop;
    public SStr Description;
    public SVecS Dialogue, DialogueEnd;
    public int Npc_lookface;
    public SStr Npc_name;
    public int Redirection;
    public SVecI RedirectionValue;
    public SStr Redirection_tips;
    public int AccessUnlock, Sort, Next, tasknull, finish_item_id, finish_price, finish_price_min, finish_price_max;
    public SStr finished_desc, pay_for_finished_desc;
}

/// <summary>A task of the main line, with a single condition value and count.</summary>
public struct CDatasetTask_mainData : IRecord
{
    public int ID;
    public SStr Name;
    public int featured;
    public SStr Image;
    public int Chain, Unlock, ConditionType, ConditionValue, ConditionCount;
    public SVecI RewardItem, RewardCount;
    public int Redirection;
    public SVecI RedirectionValue;
    public SStr Redirection_tips;
    public int ad_event, AccessUnlock;
    public SStr Description;
    public int Order;
}

/// <summary>A player level and the reward for passing it.</summary>
public struct CDatasetLevelData : IRecord
{
    public int LV;
    public int EXP, Energy;
    public SVecI RewardItem, RewardCount;
}

/// <summary>A condition that opens a feature. <c>Name</c> is the tip shown until then.</summary>
public struct CDatasetUnlockData : IRecord
{
    public int ID;
    public SStr ClickButton, Name;
    public int Type, Value1, Value2, Value3;
    public SVecI ArrayValue;
}

public struct CDatasetUnlock_featuresData : IRecord
{
    public int ID;
    public int UnlockID;
}

public struct CDatasetUnlock_typeData : IRecord
{
    public int ID;
}

/// <summary>What a new player starts with.</summary>
public struct CDatasetPlayer_defaultData : IRecord
{
    public int ID;
    public int Type, TargetID, TargetNum;
}
