namespace LanternDrift.Records;

/// <summary>An item. The <c>Transform</c> fields tell which actor, weapon or pack it stands for.</summary>
public struct CDatasetItemData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Description;
    public int ItemType;
    public int SubType;
    public int Category;
    public int UseVar;
    public SVecI UseValue;
    public SStr Icon;
    public int Rarity;
    public SStr Source;
    public int StackCount;
    public int LimitCount;
    public int SellGold;
    public int BuyItem;
    public int BuyCount;
    public int Task;

    /// <summary>Where its find button leads: a <see cref="GlobalEnum.eUIType"/>, then that screen's values.</summary>
    public SVecI Access;

    /// <summary>The row of unlock that its find button needs.</summary>
    public int AccessUnlock;

    /// <summary>Seconds that a stack lasts; 0 is for ever.</summary>
    public int ExistenceTime;

    public SVecI TransformItem;
    public SVecI TransformCount;
    public int TransformType;
}

/// <summary>Items with their amounts and weights.</summary>
public struct CDatasetDropData : IRecord
{
    public int ID;
    public SVecI Item;
    public int Type;

    /// <summary>With weights one entry is picked, without them all are given.</summary>
    public SVecI Weights;

    public SVecI Count;
    public SVecI RandomCountMin;
    public SVecI RandomCountMax;
}

/// <summary>Drops that are given together, and their preview.</summary>
public struct CDatasetDrop_groupData : IRecord
{
    public int ID;
    public SVecI Drop;
    public SVecI Cycle;
    public int RandomCycleMin;
    public int RandomCycleMax;
    public int RandomProbability;
    public SVecI RandomDropID;
    public SVecI RandomWeights;
    public int Icon;

    /// <summary>What a preview lists. It gives nothing.</summary>
    public SVecI ShowItem;

    public SVecI ShowItemCount;
    public SVecI SubDrop;
    public SVecI SubRandomDrop;
}

/// <summary>A lottery. Pull counts and guarantees count per <c>Group</c>.</summary>
public struct CDatasetGacha_configData : IRecord
{
    public int ID;
    public int Group;
    public int Type;
    public SStr Name;
    public SStr Subtitle;
    public SStr Button;
    public SStr Image;
    public SStr Description;

    /// <summary>The item that pays. <c>CostType2</c> steps in when it runs short.</summary>
    public int CostType1;

    public int CostCount1;
    public int CostType2;
    public int CostCount2;

    /// <summary>Draws in one pull.</summary>
    public int Times;

    public SVecI Drop;

    /// <summary>A pull of several draws holds one of these, or better.</summary>
    public SVecI GuaranteeItemId_small;

    /// <summary>Comes at the latest with draw number <c>GuaranteeCount1</c> + <c>GuaranteeCount2</c>.</summary>
    public int GuaranteeItemId;

    public int BasicRate;
    public int FirstGacha;
    public int ClintIgnore;
    public int GuaranteeCount1;
    public int GuaranteeCount2;
    public int BaseGacha;
    public SStr Bouns;
    public int MaxGacha;
    public int RepairCostCount;
    public SVecI KeyItem;
    public int DisplayType;
    public int Order;
}

public struct CDatasetActivityData : IRecord
{
    public int ID;

    /// <summary>What is ranked: 10 enemies in stage <c>Subtype</c>, 11 sections won, 12 as 10, with tasks of its own.</summary>
    public int Type;

    public int Subtype;
    public SStr Outside_banner_name;
    public SStr Name;
    public SStr Outside_banner_content;
    public SStr Content;
    public SStr Outside_banner_img;
    public SStr Img;
    public SStr Configure;
    public int TimeCtrl;

    /// <summary>Seconds that a round lasts.</summary>
    public int LastTime;

    public int UILast;

    /// <summary>Seconds from the beginning of one round to that of the next.</summary>
    public int CircleTime;

    public int Priority;
    public int HasSubView;
    public int Showincenter;
    public int TimeShow;
    public int Unlock_id;
    public SStr Jump_path;
}

public struct CDatasetActivity_rank_rewardData : IRecord
{
    public int ID;

    /// <summary>The activity.</summary>
    public int Group;

    public int StartRank;
    public int EndRank;
    public int RewardItem1;
    public int RewardCount1;
    public int RewardItem2;
    public int RewardCount2;
    public int RewardItem3;
    public int RewardCount3;
    public int RewardItem4;
    public int RewardCount4;
}
