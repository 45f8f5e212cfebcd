namespace LanternDrift.Records;

public static partial class GlobalEnum
{
    /// <summary>The screens that tasks and tutorials know. Each has its panel class's name and is its tutorial group.</summary>
    public enum eUIType
    {
        None, UIWorld, UIActorList, UITeamActor, UIWeaponList, UIRecycle, UIRank, UIGacha, UILobbyMain,
        UIActor = 13, UIActorLvUp, UISection = 16, UITask,
    }

    public enum eStateEventType { Enter, Update, Exit }

    public enum eDamageType { Support, Mass, Air, Heat, Freeze, Electricity, Poison }

    public enum eSortByActor { Lv, Rare, GetTime, EvoLv, DmgType, WeaponType, Hp, Defend, Atk, Rank }

    /// <summary>What the actor filter offers, with the numbers of the actor table.</summary>
    public enum eWeaponFilterActor { ClassA = 1, ClassB, ClassC, ClassD }

    public enum eRarityFilter { Star3 = 3, Star4, Star5 }

    public enum eDamageTypeFilterActor { Mass = 1, Air, Heat, Freeze, Electricity }

    public enum eSortByWeapon { Lv, Rare, GetTime, EvoLv, WeaponType, Hp, Defend, Atk }

    /// <summary>A choice from <see cref="eSortByWeapon"/>, with its numbers.</summary>
    public enum eSortByWeaponEvolution { Lv = 0, GetTime = 2, EvoLv = 3 }

    /// <summary>The weapon types that a filter offers, with the numbers of <see cref="eWeaponType"/>.</summary>
    public enum eWeaponFilter { ClassA = 1, ClassB, ClassC, ClassD }

    public enum eRarityFilterWeapon { Star2 = 2, Star3, Star4, Star5 }

    public enum eWeaponList_UIMode { Normal, Evolution }

    public enum eSortByItem { Category, Rare, GetTime }

    public enum eRarity { None, Star1, Star2, Star3, Star4, Star5 }

    public enum eOtherFilter { All, Evolution, RankUp, SkillUp }
}
