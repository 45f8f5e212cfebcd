namespace LanternDrift.Records;

/// <summary>An item. The <c>Transform</c> fields tell which actor, weapon or pack it stands for.</summary>
public struct CDatasetItemData : IRecord
{
    public int ID;
    public SStr Name, Description;
    public int ItemType, SubType, Category, UseVar;
    public SVecI UseValue;
    public SStr Icon;
    public int Rarity;
    public SStr Source;
    public int StackCount, LimitCount, SellGold, BuyItem, BuyCount, Task;
    public SVecI Access;
    public int AccessUnlock, ExistenceTime;
    public SVecI TransformItem, TransformCount;
    public int TransformType;
}

/// <summary>Items with their amounts and weights.</summary>
public struct CDatasetDropData : IRecord
{
    public int ID;
    public SVecI Item;
    public int Type;
    public SVecI Weights, Count, RandomCountMin, RandomCountMax;
}

/// <summary>Drops that are given together, and their preview.</summary>
public struct CDatasetDrop_groupData : IRecord
{
    public int ID;
    public SVecI Drop, Cycle;
    public int RandomCycleMin, RandomCycleMax, RandomProbability;
    public SVecI RandomDropID, RandomWeights;
    public int Icon;
    public SVecI ShowItem, ShowItemCount, SubDrop, SubRandomDrop;
}

/// <summary>A lottery. Pull counts and guarantees count per <c>Group</c>.</summary>
public struct CDatasetGacha_configData : IRecord
{
    public int ID;
    public int Group, Type;
    public SStr Name, Subtitle, Button, Image, Description;
    public int CostType1, CostCount1, CostType2, CostCount2, Times;
    public SVecI Drop, GuaranteeItemId_small;
    public int GuaranteeItemId, BasicRate, FirstGacha, ClintIgnore, GuaranteeCount1, GuaranteeCount2, BaseGacha;
    public SStr Bouns;
    public int MaxGacha, RepairCostCount;
    public SVecI KeyItem;
    public int DisplayType, Order;
}

public struct CDatasetActivityData : IRecord
{
    public int ID;
    public int Type, Subtype;
    public SStr Outside_banner_name, Name, Outside_banner_content, Content, Outside_banner_img, Img, Configure;
    public int TimeCtrl, LastTime, UILast, CircleTime, Priority, HasSubView, Showincenter, TimeShow, Unlock_id;
    public SStr Jump_path;
}

public struct CDatasetActivity_rank_rewardData : IRecord
{
    public int ID;
    public int Group, StartRank, EndRank, RewardItem1, RewardCount1, RewardItem2, RewardCount2, RewardItem3, RewardCount3;
    public int RewardItem4, RewardCount4;
}
