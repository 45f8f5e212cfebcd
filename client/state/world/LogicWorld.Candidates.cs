namespace LanternDrift.Client;

// The weapons from which a battle's level-up choice draws its cards.
public sealed partial class LogicWorld
{
    /// <summary>The order counts: whoever looks for a candidate takes the first that fits.</summary>
    public List<BattleSelectItemData> _BattleSelectList { get; } = [];

    /// <summary>For the section of a stage: each actor's weapon and the sub-weapons of its rank, then the stage's own.</summary>
    public void SetupBattleSelectListByActor()
    {
        _BattleSelectList.Clear();
        if (_StageStartSC is not { } start) return;

        int? firstActor = null;
        foreach (var actor in start.ActorFixData)
        {
            if (GameDataManager.GetData<CDatasetActorData>(actor.Baseid) is not { } row) continue;
            firstActor ??= row.ID;
            OfferWeaponsOf(actor, row);
        }

        if (DefaultsOf((int)start.StageId) is not { Row: { } weapons } defaults) return;
        foreach (var id in weapons.WeaponDefault)
            Offer(defaults.Candidate(id, firstActor ?? 0, stageDefault: true));
    }

    /// <summary>For a battle without a start reply: the stage's own weapons only.</summary>
    public void SetupBattleSelectList(int stageID)
    {
        _BattleSelectList.Clear();
        if (DefaultsOf(stageID) is not { Row: { } weapons } defaults) return;
        foreach (var id in weapons.WeaponDefault)
            Offer(defaults.Candidate(id));

        foreach (var id in weapons.WeaponAdditional)
            Offer(defaults.Candidate(id, isStatic: true));
    }

    /// <summary>Adds an owned weapon for good. It takes the place of the first table weapon of its exclusive group.</summary>
    public void AddBattleSelectList_WeaponObj(WeaponObj? weaponObj, out bool replace)
    {
        replace = false;
        if (weaponObj is null || WeaponRow((int)weaponObj.Baseid) is not { } row) return;

        var rival = _BattleSelectList.FindIndex(other =>
            other is { Static: false, WeaponGUID: 0 } && WeaponRow(other.WeaponID)?.Exclusive == row.Exclusive);
        replace = rival >= 0;
        if (replace) _BattleSelectList.RemoveAt(rival);
        Offer(CandidateOf(weaponObj, isStatic: true));
    }

    internal static StageDefaults? DefaultsOf(int stageID) =>
        StageRow(stageID)?.DefaultWeapon is [var id, var lv, var rank, var evo, ..]
            ? new StageDefaults(GameDataManager.GetData<CDatasetStage_defaultData>(id), lv, rank, evo)
            : null;

    private static BattleSelectItemData CandidateOf(WeaponObj weapon, int fromActor = 0, bool isStatic = false) => new()
    {
        WeaponGUID = weapon.Guid,
        WeaponID = (int)weapon.Baseid,
        LV = (int)weapon.Lv,
        Rank = (int)weapon.Rank,
        EvoLV = (int)weapon.Skilllv,
        FromActor = fromActor,
        Static = isStatic,
    };

    /// <summary>False for a weapon without a row, which is left out.</summary>
    private bool Offer(BattleSelectItemData candidate)
    {
        if (WeaponRow(candidate.WeaponID) is not { } row) return false;
        candidate.WeaponData = row;
        _BattleSelectList.Add(candidate);
        return true;
    }

    private void OfferWeaponsOf(ActorObj actor, CDatasetActorData row)
    {
        if (GetWeaponObj(actor.WeaponGuid) is { } worn && !Offer(CandidateOf(worn, row.ID))) return;
        if (row.SubWeapon.IsEmpty || row.SubWeapon.Count != row.SubWeaponRank.Count)
        {
            Log.Info($"CDatasetActorData SubWeapon SubWeaponRank 資料錯誤 ID:{row.ID}");
            return;
        }

        foreach (var (id, rank) in row.SubWeapon.Zip(row.SubWeaponRank))
        {
            if (actor.Rank >= rank) Offer(new BattleSelectItemData { WeaponID = id, LV = 1, EvoLV = 1, FromActor = row.ID });
        }
    }

    public sealed class BattleSelectItemData
    {
        /// <summary>0 for a weapon that comes from a table and isn't owned.</summary>
        public ulong WeaponGUID;

        public int WeaponID;
        public CDatasetWeaponData WeaponData;
        public int LV;
        public int Rank;
        public int EvoLV;

        /// <summary>The actor who took it; 0 while nobody has.</summary>
        public int ToActor;

        /// <summary>The actor who brings it along. It is offered only while that actor is in the battle.</summary>
        public int FromActor;

        /// <summary>One of the stage's own weapons, which are not offered as ordinary cards.</summary>
        public bool StageDefault;

        /// <summary>No owned weapon takes its place.</summary>
        public bool Static;

        public bool SupportItem => WeaponData.WeaponType == (int)GlobalEnum.eWeaponType.CommonSupport;
    }

    /// <summary>The weapons that can be found in a stage, and the values that they all have there.</summary>
    internal sealed record StageDefaults(CDatasetStage_defaultData? Row, int LV, int Rank, int EvoLV)
    {
        public BattleSelectItemData Candidate(int id, int from = 0, bool stageDefault = false, bool isStatic = false) => new()
        {
            WeaponID = id,
            LV = LV,
            Rank = Rank,
            EvoLV = EvoLV,
            FromActor = from,
            StageDefault = stageDefault,
            Static = isStatic,
        };
    }
}
