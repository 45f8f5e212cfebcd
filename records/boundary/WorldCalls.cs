namespace LanternDrift.Records;

/// <summary>Asks how much damage an actor has done with a weapon.</summary>
public struct GetDamageSumData
{
    public int actorID;
    public int weaponID;

    /// <summary>0 for a weapon that isn't owned.</summary>
    public ulong weaponGUID;

    public float damage;
}

public struct SendEventData
{
    /// <summary>A <see cref="Records.EventType"/>.</summary>
    public int EventType;

    public int num;

    /// <summary>The <see cref="SStr"/> of a tip's key. It lasts for the call.</summary>
    public NPtr ptr;
}

public struct SetCameraData
{
    /// <summary>The id of the camera's animation.</summary>
    public int uid;

    /// <summary>In seconds.</summary>
    public float time;

    public float tilt;
    public float zoom;
}
