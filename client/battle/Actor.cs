namespace LanternDrift.Client;

/// <summary>The view of a squad member. So far it shows nothing, and the world creates none.</summary>
public sealed partial class Actor
{
    private static readonly List<Actor> _actors = [];

    /// <summary>The actor's id in the table.</summary>
    public int _id;

    /// <summary>The leader.</summary>
    public static Actor? MyActor => _actors.Find(static actor => IsPlayerControlC.DoOut(actor).v0 != 0);

    public static Actor? FindByID(int id) => _actors.Find(actor => actor._id == id);

    /// <param name="buff">0 for the value without buffs.</param>
    public float GetValueFloat(UnitAttribute valueType, int buff, float defaultValue) =>
        GetValueFloatC.DoInOut(this, new GetValueFloatData { type = (int)valueType, buff = buff, value = defaultValue }).v0.value;

    protected override void OnCreate()
    {
        base.OnCreate();
        _actors.Add(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _actors.Remove(this);
    }
}
