/*
 * Checks weapons, their level rows in arsenal and the places that hand weapons out. A weapon's
 * Arsenal is the id of its level 1, and the further levels are the ids right after it; LevelsOf
 * walks them, and ArsenalsEnd and MergesLeadOutside build on that. TypeOf gives null for an
 * unknown weapon, which fails each comparison with a type, so KeepersAreArmed and
 * StagesOfferSupports report missing weapons without a check of their own.
 */
namespace LanternDrift.Workshop;

/// <summary>Weapons, and what they grow into during a battle.</summary>
internal static class WeaponRules
{
    private const int Field = (int)eWeaponType.CommonWeapon;
    private const int Support = (int)eWeaponType.CommonSupport;

    public static void KeepersAreArmed(Review review)
    {
        foreach (var actor in review.All<CDatasetActorData>())
        {
            review.Require(TypeOf(review, actor.DefaultWeapon) == actor.WeaponType, actor, "DefaultWeapon",
                $"name a weapon of the keeper's type, {actor.WeaponType}");
            review.Require(actor.SubWeapon.All(id => TypeOf(review, id) is Field or Support), actor, "SubWeapon",
                $"name only field weapons and supports, types {Field} and {Support}");

            // Ranks belong to sub weapons by position, and one without a rank isn't counted.
            // Field, support, field with ranks 0, 0, 3 counts as one and fails.
            var atOnce = actor.SubWeapon.Zip(actor.SubWeaponRank)
                .Count(pair => pair.Second == 0 && TypeOf(review, pair.First) == Field);
            review.Require(atOnce >= 2, actor, "SubWeaponRank",
                "open two field weapons at rank 0, or early level-ups lack cards");
        }
    }

    public static void ArsenalsEnd(Review review)
    {
        var starts = review.All<CDatasetWeaponData>().ToLookup(weapon => weapon.Arsenal, weapon => weapon.ID);
        foreach (var weapon in review.All<CDatasetWeaponData>())
        {
            // Looks for another weapon that starts on one of these levels. If one has rows 100 to
            // 105 and another starts at 103, the first is reported, as its levels run on into the
            // other's. Weapon ids must not be 0, which stands for no neighbour here.
            var neighbour = LevelsOf(review, weapon).SelectMany(id => starts[id]).FirstOrDefault(id => id != weapon.ID);
            review.Require(neighbour == 0, weapon, "Arsenal",
                $"its levels run into those of weapon {neighbour}; leave an id free between");
        }

        // A row is in use as a level or as the result of a merge. With rows 100, 101 and 103, a
        // weapon that starts at 100 ends at 101, and 103 is reported unless something merges into
        // it.
        var reached = review.All<CDatasetWeaponData>().SelectMany(weapon => LevelsOf(review, weapon))
            .Concat(review.All<CDatasetArsenalData>().SelectMany(row => row.CombineArsenal)).ToHashSet();
        foreach (var row in review.All<CDatasetArsenalData>())
            review.Require(reached.Contains(row.ID), row, "ID", "no weapon grows or merges into it; close the gap before it");
    }

    public static void MergesLeadOutside(Review review)
    {
        var weapons = review.All<CDatasetWeaponData>();
        var levels = weapons.SelectMany(weapon => LevelsOf(review, weapon)).ToHashSet();
        foreach (var row in review.All<CDatasetArsenalData>().Where(row => !row.CombineWeapon.IsEmpty))
        {
            review.Require(weapons.Any(weapon => weapon.Arsenal == row.ID), row, "CombineWeapon",
                "move merges to the row of level 1");
            // A result within the levels would also be reached by levelling up, from the row
            // before it or as a weapon's start.
            review.Require(!row.CombineArsenal.Any(levels.Contains), row, "CombineArsenal",
                "give the result an id outside all levels");
        }
    }

    public static void ScrapIsCopper(Review review)
    {
        foreach (var weapon in review.All<CDatasetWeaponData>().Where(weapon => weapon.WeaponType < Field))
        {
            var scrap = weapon.TransformItem;
            // The test for an empty list is needed because All holds for one.
            review.Require(!scrap.IsEmpty && scrap.All(id => GlobalDefine.WeaponExpItems.Contains((uint)id)),
                weapon, "TransformItem", "name some of 2011 to 2015; the screen shows no other yield");
        }
    }

    public static void StagesOfferSupports(Review review)
    {
        foreach (var row in review.All<CDatasetStage_defaultData>())
            review.Require(row.WeaponDefault.All(id => TypeOf(review, id) == Support), row, "WeaponDefault",
                "only supports are offered");
        foreach (var stage in review.All<CDatasetStageData>())
        {
            // Exactly four numbers: [3, 1, 0, 0] passes if stage_default has row 3, while [3, 0,
            // 0, 0] fails, as levels start at 1.
            review.Require(stage.DefaultWeapon is [var id, > 0, >= 0, >= 0] && review.Has<CDatasetStage_defaultData>(id), stage,
                "DefaultWeapon", "write [row of stage_default.json, level, rank, evolution]");
        }
    }

    /// <summary>Weapon types 5 and 6 have no filter and end the list of odds; element 6 has no damage number.</summary>
    public static void KindsAndElementsAreKnown(Review review)
    {
        foreach (var weapon in review.All<CDatasetWeaponData>())
        {
            review.Require(weapon.WeaponType is >= 1 and <= 4 or Field or Support, weapon, "WeaponType",
                $"choose 1 to 4, {Field} (field weapon) or {Support} (support)");
        }

        // 0 stands for no element and passes; the rarities below treat 0 in the same way.
        foreach (var cell in review.Cells("actor: DMType", "weapon: DMType", "arsenal: DMType", "bullet: DMType"))
            review.Require(cell.Number is >= 0 and <= 5, cell, "choose an element from 1 to 5, or none");
        foreach (var cell in review.Cells("actor: Rarity", "weapon: Rarity", "arsenal: Rarity", "item: Rarity"))
            review.Require(cell.Number is >= 0 and <= GlobalDefine.MaxRarity, cell,
                $"there are frames for 1 to {GlobalDefine.MaxRarity}");
    }

    private static int? TypeOf(Review review, int weapon) => review.Find<CDatasetWeaponData>(weapon)?.WeaponType;

    /// <summary>
    /// Stops at the first missing id or after DefaultMaxLv rows, so a free id is what ends a
    /// shorter weapon. If Arsenal itself names no row, there are no levels at all.
    /// </summary>
    private static IEnumerable<int> LevelsOf(Review review, CDatasetWeaponData weapon) =>
        Enumerable.Range(weapon.Arsenal, (int)GlobalDefine.DefaultMaxLv).TakeWhile(review.Has<CDatasetArsenalData>);
}
