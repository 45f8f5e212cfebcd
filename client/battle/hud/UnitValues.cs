namespace LanternDrift.Client;

/// <summary>What the HUD reads of a unit.</summary>
internal static class UnitValues
{
    public static float HealthShare(this Actor actor) =>
        UITools.GetFillAmount(actor.Value(UnitAttribute.HP), actor.Value(UnitAttribute.HPMax));

    public static float EnergyShare(this Actor actor) =>
        UITools.GetFillAmount(actor.Value(UnitAttribute.Energy), actor.Value(UnitAttribute.EnergyMax));

    /// <summary>None of none is not full.</summary>
    public static bool HasFullEnergy(this Actor actor)
    {
        var full = actor.Value(UnitAttribute.EnergyMax);
        return full > 0 && actor.Value(UnitAttribute.Energy) == full;
    }

    /// <summary>The view, unless it has been destroyed.</summary>
    public static T? Live<T>(this WeakReference<T?> reference) where T : Component =>
        reference.TryGetTarget(out var view) && view.IsNotNull() ? view : null;
}
