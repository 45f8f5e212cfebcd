namespace LanternDrift.Records;

public struct CDatasetTaskData : IRecord
{
    public int ID;

    /// <summary>An <c>eTaskType</c> of the protocol.</summary>
    public int Type;

    public SStr Name;
    public int Weight;

    /// <summary>The row of unlock that must hold before it is given; 0 for none.</summary>
    public int Unlock;

    public int ClosingTime;

    /// <summary>What it counts; the server's <c>TaskConditions</c> lists the kinds.</summary>
    public int ConditionType;

    public SVecI ConditionValue;
    public SVecI ConditionCount;
    public SVecI RewardItem;
    public SVecI RewardCount;
    public int RewardDrop;
    public SStr Description;
    public SVecS Dialogue;
    public SVecS DialogueEnd;
    public int Npc_lookface;
    public SStr Npc_name;

    /// <summary>The <see cref="GlobalEnum.eUIType"/> that its go button leads to.</summary>
    public int Redirection;

    public SVecI RedirectionValue;
    public SStr Redirection_tips;

    /// <summary>The row of unlock that its go button needs.</summary>
    public int AccessUnlock;

    public int Sort;
    public int Next;
    public int tasknull;
    public int finish_item_id;
    public int finish_price;
    public int finish_price_min;
    public int finish_price_max;
    public SStr finished_desc;
    public SStr pay_for_finished_desc;
}

/// <summary>A task of the main line, with a single condition value and count.</summary>
public struct CDatasetTask_mainData : IRecord
{
    public int ID;
    public SStr Name;
    public int featured;
    public SStr Image;

    /// <summary>The tasks of one chain follow each other by id.</summary>
    public int Chain;

    public int Unlock;

    /// <summary>What it counts; the server's <c>TaskConditions</c> lists the kinds.</summary>
    public int ConditionType;

    public int ConditionValue;
    public int ConditionCount;
    public SVecI RewardItem;
    public SVecI RewardCount;

    /// <summary>The <see cref="GlobalEnum.eUIType"/> that its go button leads to.</summary>
    public int Redirection;

    public SVecI RedirectionValue;
    public SStr Redirection_tips;
    public int ad_event;
    public int AccessUnlock;
    public SStr Description;
    public int Order;
}

/// <summary>A player level and the reward for passing it.</summary>
public struct CDatasetLevelData : IRecord
{
    public int LV;
    public int EXP;

    /// <summary>Up to here energy comes back by itself.</summary>
    public int Energy;

    public SVecI RewardItem;
    public SVecI RewardCount;
}

/// <summary>A condition that opens a feature. <c>Name</c> is the tip shown until then.</summary>
public struct CDatasetUnlockData : IRecord
{
    public int ID;
    public SStr ClickButton;
    public SStr Name;

    /// <summary><c>Value1</c> is 1 a player level, 2 a cleared stage, 3 a passed block, 4 a running activity's type.</summary>
    public int Type;

    public int Value1;
    public int Value2;
    public int Value3;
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

    /// <summary>1 <c>TargetNum</c> of an item, 2 an actor in seat <c>TargetNum</c>, 3 <c>TargetNum</c> spare weapons.</summary>
    public int Type;

    public int TargetID;
    public int TargetNum;
}
