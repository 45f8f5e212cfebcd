/*
 * Loads the prefabs of effects and damage numbers and hangs them in the scene. Each creating
 * method first settles on a path and gives up if there is none; the rest happens in the loader's
 * Completed callback, which has to cope with null for a failed load. Removal is left to a
 * DestroyTimer, except for an effect made with autoDestory false.
 */
namespace LanternDrift.Client;

// Short-lived effects and numbers. Each shows a frame after it is asked for.
public sealed partial class World
{
    private const string NumberFolder = "AddressableBundle/model/fx/character/common/";
    private const string _healTextFile = NumberFolder + "fx_heal_text.prefab";
    private const string _blockTextFile = NumberFolder + "fx_block_text.prefab";

    /// <summary>By damage type.</summary>
    private static readonly string[] _damageTextFiles =
        [.. "abcdef".Select(letter => $"{NumberFolder}fx_damage_text_{letter}.prefab")];

    /// <summary>
    /// One entry for each damage type, all the same prefab, so one range check covers both arrays.
    /// It must stay below _damageTextFiles, because static fields are initialised in the order of
    /// the text.
    /// </summary>
    private static readonly string[] _damageCriticalTextFiles =
        [.. _damageTextFiles.Select(_ => NumberFolder + "fx_crit_text.prefab")];

    /// <summary>An effect of the table at a point of the world.</summary>
    public static void CreateFX(int prefabID, Vector3 position, Quaternion rotation)
    {
        if (Instance is not { } world || EffectPath(prefabID) is not { } path) return;

        LoadFileManager.LoadAndInstantiate<SceneObject>(path, position, rotation, world._fxRoot).Completed +=
            static effect => effect?.GetOrAdd<DestroyTimer>();
    }

    /// <summary>An effect of the table that moves with its parent.</summary>
    /// <param name="autoDestory">False for one that the caller destroys.</param>
    public static void CreateFX(int prefabID, SceneObject parent, bool autoDestory, Action<SceneObject>? onFinish = null)
    {
        if (prefabID == 0 || EffectPath(prefabID) is not { } path) return;

        LoadFileManager.LoadAndInstantiate<SceneObject>(path, parent).Completed += effect =>
        {
            if (effect is null) return;
            if (autoDestory) effect.GetOrAdd<DestroyTimer>();
            // Not called when the path is missing or the load fails, so a caller can't count on
            // it.
            onFinish?.Invoke(effect);
        };
    }

    /// <param name="damage">Below 0 it heals.</param>
    public static void CreateDamageTextFX(
        SceneObject parent, Vector3 pos, float damage, int dmgType, Actor.DamageStatus damageStatus)
    {
        // Applies to healing and blocks too, although their files don't depend on the type.
        if (dmgType < 0 || dmgType >= _damageTextFiles.Length) return;

        // Healing is tested first, so a critical heal shows the heal text.
        var path = damageStatus switch
        {
            _ when damage < 0 => _healTextFile,
            Actor.DamageStatus.eCritical => _damageCriticalTextFiles[dmgType],
            Actor.DamageStatus.eBlock => _blockTextFile,
            _ => _damageTextFiles[dmgType],
        };
        if (!Missing.IsThere(path)) return;

        LoadFileManager.LoadAndInstantiate<SceneObject>(path, parent).Completed += number =>
        {
            if (number is null) return;
            // Added, to keep the offset that the prefab brings along.
            number.LocalPosition += pos;
            number.GetOrAdd<DestroyTimer>();
            if (damageStatus != Actor.DamageStatus.eBlock) number.Get<FXDamageText>()?.Setup(MathF.Abs(damage));
        };
    }

    private static string? EffectPath(int prefabID) =>
        Missing.EffectRow(prefabID)?.Path.Text is { } path && Missing.IsThere(path) ? path : null;
}
