/*
 * Checks that stages belong to a block, that their maps can be walked from Order 1 to an end, and
 * that costs and unlocks agree with those ways. A stage names a group of stage_map rows by Map and
 * a group of stage_node rows by Node; rows of the two belong together when their Order is equal.
 * Reach does the walking: Following uses it for NextNode, StagesOpen for UnlockStage, and
 * MobsInWave for wave groups. CostsToTheEnd adds up the legs along each way and leaves out
 * circles, which MapsLeadToAnEnd reports.
 */
namespace LanternDrift.Workshop;

/// <summary>Blocks, stages and the ways through them.</summary>
internal static class MapRules
{
    /// <summary>
    /// Keys in world_block. FileRules asks for both rows, and StagesOpen ties the hard block to the
    /// last stage of this one.
    /// </summary>
    public const int Story = 1001;
    public const int HardStory = 2001;

    public static void StagesHaveOneBlock(Review review)
    {
        foreach (var stage in review.All<CDatasetStageData>())
        {
            // Counts entries, not blocks, so a stage listed twice in the same block is reported as
            // well as one listed nowhere.
            var count = review.All<CDatasetWorld_blockData>().Sum(block => block.Stage.Count(id => id == stage.ID));
            review.Require(count == 1, stage, "ID", $"it stands {count} times in world_block.json; list it in exactly one block");
        }
    }

    public static void MapsLeadToAnEnd(Review review)
    {
        // A lookup gives an empty group for an unknown key, so a stage whose Map has no rows is
        // reported instead of throwing.
        var maps = review.All<CDatasetStage_mapData>().ToLookup(row => row.Group);
        foreach (var stage in review.All<CDatasetStageData>())
            review.Require(maps[stage.Map].Any(row => row.Order == 1), stage, "Map",
                "stage_map.json needs a row of this group with Order 1");

        foreach (var map in maps)
        {
            // Following leaves out its own start unless a circle leads back to it, so the first
            // rows have to be appended or they would seem unreachable.
            var reached = map.Where(row => row.Order == 1)
                .SelectMany(row => Following(review, row.ID).Append(row.ID)).ToHashSet();
            foreach (var row in map)
            {
                // The row counts itself, so 1 means that no other has this Order.
                review.Require(map.Count(other => other.Order == row.Order) == 1, row, "Order",
                    "another row of the group has it too");
                review.Require(row.NextNode.All(id => map.Any(other => other.ID == id)), row, "NextNode",
                    "name row ids of the same group");
                // A row that can be reached from itself stands in a circle. Rows that only lead
                // into the circle aren't reported.
                review.Require(!Following(review, row.ID).Contains(row.ID), row, "NextNode",
                    "this way leads back here; break the circle");
                review.Require(reached.Contains(row.ID), row, "ID", "no way leads here from Order 1; add it to a NextNode");
            }
        }
    }

    public static void NodesMatchTheirMap(Review review)
    {
        // Stays in the order of the table, which the second loop needs to see whether a group is
        // broken up.
        var nodes = review.All<CDatasetStage_nodeData>();
        foreach (var stage in review.All<CDatasetStageData>())
        {
            foreach (var place in review.All<CDatasetStage_mapData>().Where(row => row.Group == stage.Map))
            {
                review.Require(nodes.Count(node => node.Group == stage.Node && node.Order == place.Order) == 1, stage, "Node",
                    $"stage_node.json needs exactly one row of this group with Order {place.Order}");
            }
        }

        foreach (var (index, node) in nodes.Index())
        {
            // With the groups 7, 7, 8, 7 the last row is reported: the row before it is of another
            // group, and 7 has been seen already. The test for index > 0 comes first, as the first
            // row has none before it.
            var beginsAgain = index > 0 && nodes[index - 1].Group != node.Group
                && nodes.Take(index).Any(row => row.Group == node.Group);
            review.Require(!beginsAgain, node, "Group", "move this row to the others of its group");
            // A section that doesn't exist gives null, which counts as a cost of its own beside a
            // known one. A node without sections has no costs and passes.
            var costs = node.Section.Select(id => review.Find<CDatasetStage_sectionData>(id)?.CostCount).Distinct();
            review.Require(costs.Count() <= 1, node, "Section",
                "give them equal costs; the map shows that of the first, whichever is played");
        }
    }

    /// <summary>The sea chart names the energy for a whole voyage, the stage map that for each leg.</summary>
    public static void StagesCostWhatTheirLegsCost(Review review)
    {
        foreach (var stage in review.All<CDatasetStageData>())
        {
            foreach (var start in review.All<CDatasetStage_mapData>().Where(row => row.Group == stage.Map && row.Order == 1))
            {
                // The default is the stage's own cost, so it passes if all ways agree or none
                // reaches an end. For a stage that costs 30 with ways of 30 and 25, `wrong` is 25.
                var wrong = CostsToTheEnd(review, stage, start).FirstOrDefault(cost => cost != stage.CostCount, stage.CostCount);
                review.Require(
                    wrong == stage.CostCount, stage, "CostCount", $"a way through its legs costs {wrong}; make them equal");
            }
        }
    }

    public static void StagesOpen(Review review)
    {
        foreach (var stage in review.All<CDatasetStageData>())
        {
            // Follows UnlockStage from stage to stage until an id has no row. If 5 waits for 6 and
            // 6 for 5, each finds itself and both are reported.
            var before = Reach(stage.ID, id => review.Find<CDatasetStageData>(id) is { } row ? [row.UnlockStage] : []);
            review.Require(!before.Contains(stage.ID), stage, "UnlockStage", "it waits for itself in the end; break the circle");
        }

        // Takes the last entry of the story's list. Without the block, or with an empty one, there
        // is nothing to compare with.
        if (review.Find<CDatasetWorld_blockData>(Story) is not { Stage: [.., var last] }) return;
        foreach (var id in review.Find<CDatasetWorld_blockData>(HardStory)?.Stage ?? [])
        {
            if (review.Find<CDatasetStageData>(id) is { } hard)
                review.Require(hard.UnlockStage == last, hard, "UnlockStage",
                    $"name {last}; the hard story has one hint for all stages");
        }
    }

    /// <summary>Everything that some steps lead to from the start, which is among it only when they go in a circle.</summary>
    public static HashSet<int> Reach(int start, Func<int, IEnumerable<int>> next)
    {
        var reached = new HashSet<int>();
        Visit(start);
        return reached;

        void Visit(int from)
        {
            // Add is false for an id already reached, so each is visited once and a circle comes
            // to an end. The start isn't added beforehand; callers find circles by looking for it
            // in the result.
            foreach (var to in next(from).Where(reached.Add))
                Visit(to);
        }
    }

    /// <summary>For each way from a place of the map to an end. A way that goes in a circle has none.</summary>
    private static IEnumerable<int> CostsToTheEnd(Review review, CDatasetStageData stage, CDatasetStage_mapData place)
    {
        // Has to come before the recursion, which would not end in a circle. It is asked again at
        // each place, so a way that runs into a circle later drops out while its other branches
        // still count.
        if (Following(review, place.ID).Contains(place.ID)) return [];

        var node = review.All<CDatasetStage_nodeData>()
            .FirstOrDefault(row => row.Group == stage.Node && row.Order == place.Order);
        // The first section stands for the whole node, which works because NodesMatchTheirMap
        // wants equal costs. One that isn't found costs 0.
        var cost = review.Find<CDatasetStage_sectionData>(node.Section.ElementAtOrDefault(0))?.CostCount ?? 0;
        if (place.NextNode.IsEmpty) return [cost];

        // Each branch gives its own sums: a leg of 10 before ways of 5 and 8 gives 15 and 18. Ids
        // without a row are dropped.
        return place.NextNode.Select(review.Find<CDatasetStage_mapData>).OfType<CDatasetStage_mapData>()
            .SelectMany(next => CostsToTheEnd(review, stage, next))
            .Select(rest => cost + rest);
    }

    private static HashSet<int> Following(Review review, int mapRow) =>
        Reach(mapRow, id => review.Find<CDatasetStage_mapData>(id)?.NextNode ?? []);
}
