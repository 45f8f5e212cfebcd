/*
 * Checks the bullets that act as standing areas. AreasAreDrawnAtTheirRadius wants a model that
 * shows the radius. BlowsShowFirst starts from each mob's behavior and born buffs and follows the
 * bullets they fire, wanting each blow to come at the end of a fitting warning. Both rest on
 * FiredBy, which reads a script's bullets, and on IsBlow, which tells areas from touches.
 */
namespace LanternDrift.Workshop;

/// <summary>What is drawn is what hits, and the player sees every blow coming.</summary>
internal static class AreaRules
{
    /// <summary>A bullet that stays in its place is an area from this radius on. Smaller ones are touches.</summary>
    private const float LeastAreaRadius = 1;

    private const float LeastWarningSeconds = 0.7f;
    private const int HitsEnemies = 1;
    /// <summary>
    /// Compared with a mob's AI; such a mob must show its lane.
    /// </summary>
    private const int Charges = 2;

    public static void AreasAreDrawnAtTheirRadius(Review review)
    {
        // What a buff lays on its bearer shows as that buff's effect.
        var ticks = review.All<CDatasetBuffData>().SelectMany(buff => FiredBy(review, buff.BehaviorScript)).Select(row => row.ID);
        foreach (var area in review.All<CDatasetBulletData>().Where(IsBlow).ExceptBy(ticks, row => row.ID))
            review.Require(Sets(review, area, "reach"), area, "Model", "an area needs a model with \"reach\", to show its radius");
    }

    public static void BlowsShowFirst(Review review)
    {
        // Shared by all mobs, so a bullet's own scripts are followed once, and bullets that fire
        // each other can't loop without end.
        HashSet<int> seen = [];
        foreach (var mob in review.All<CDatasetMobData>())
        {
            var behavior = review.Find<CDatasetBehaviorData>(mob.Behavior);
            // A mob without a behavior row counts as having an empty script, so a charging one is
            // reported.
            review.Require(mob.AI != Charges || ShowsLane(review, behavior?.FXScript.Text ?? ""), mob, "Behavior",
                "a charge needs an FX whose template has a ChargeLane, to show how far it reaches");

            // Nothing has warned yet at this point, so a blow that the mob fires directly is
            // reported.
            Follow(review, behavior?.BulletScript.Text ?? "", warning: null, seen);
            foreach (var buff in mob.BornBuff)
                Follow(review, review.Find<CDatasetBuffData>(buff)?.BehaviorScript.Text ?? "", warning: null, seen);
        }
    }

    /// <param name="warning">The bullet at whose end the script runs.</param>
    private static void Follow(Review review, string script, CDatasetBulletData? warning, HashSet<int> seen)
    {
        foreach (var bullet in FiredBy(review, script))
        {
            // Stands before the seen test on purpose: a blow reached a second time, perhaps
            // without a warning, is still judged.
            if (IsBlow(bullet)) RequireWarning(review, bullet, warning);
            if (!seen.Add(bullet.ID)) continue;

            Follow(review, bullet.BulletScript, warning: null, seen);
            // Only the end script passes this bullet on as the warning. If a mob fires A and A's
            // end script fires the blow B, B is checked against A; fired from A's BulletScript, B
            // would have no warning.
            Follow(review, bullet.EndBulletScript, warning: bullet, seen);
        }
    }

    private static void RequireWarning(Review review, CDatasetBulletData blow, CDatasetBulletData? before)
    {
        if (before is not { } warning)
        {
            review.Require(false, blow, "", "a creature's blow must be fired by the EndBulletScript of its warning");
            return;
        }

        // The fault is reported at the warning's row, not the blow's, because that is where it has
        // to be mended.
        review.Require(Sets(review, warning, "reach") && Sets(review, warning, "timed"), warning, "Model",
            $"it warns of bullet {blow.ID}, so it needs a model with \"reach\" and \"timed\"");
        // Compared exactly: a warning of radius 3 doesn't fit a blow of radius 3.5.
        review.Require(warning.Radius == blow.Radius && warning.FanAngle == blow.FanAngle, warning, "Radius",
            $"give it the Radius and FanAngle of bullet {blow.ID}, which it warns of");
        // A life of 0.7 s passes, one of 0.6 s is reported.
        review.Require(BulletRules.LifeOf(warning) >= LeastWarningSeconds, warning, "MovementScript",
            $"a warning shows for at least {LeastWarningSeconds} s");
    }

    private static bool ShowsLane(Review review, string script) =>
        Commands(script).Any(command => command is { Name: "FX", Arguments: [var id] }
            && review.Find<CDatasetRes_prefabData>(int.Parse(id)) is { } effect
            && review.Files.ElementsOf(effect.Path)?.Any(element => element.Name == "ChargeLane") == true);

    /// <summary>
    /// Needs a radius of at least 1 and a first movement command that stays in place. An empty or
    /// unreadable movement script has no first command, so it makes no blow.
    /// </summary>
    private static bool IsBlow(CDatasetBulletData bullet) =>
        bullet is { TargetFaction: HitsEnemies, Radius: >= LeastAreaRadius }
        && Commands(bullet.MovementScript) is [var movement, ..] && ScriptVocabulary.StaysInPlace(movement);

    /// <summary>A value that begins with "$" only passes on what a template sets.</summary>
    private static bool Sets(Review review, CDatasetBulletData bullet, string attribute) =>
        review.Files.ElementsOf(bullet.Model)?.Any(element => element[attribute] is [not '$', ..] and not "false") == true;

    /// <summary>
    /// Ids without a bullet row are passed over in silence, so callers get existing rows only.
    /// </summary>
    private static IEnumerable<CDatasetBulletData> FiredBy(Review review, string script)
    {
        foreach (var command in Commands(script))
        {
            if (ScriptVocabulary.FiredBullet(command) is { } id && review.Find<CDatasetBulletData>(id) is { } bullet)
                yield return bullet;
        }
    }

    /// <summary>A script that can't be read is told by another rule.</summary>
    private static ScriptCommand[] Commands(string script)
    {
        try
        {
            return ScriptCommand.Parse(script);
        }
        catch (FormatException)
        {
            // No commands means that nothing is fired and nothing moves, so the rules here go on
            // with the other rows.
            return [];
        }
    }
}
