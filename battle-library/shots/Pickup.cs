namespace GameCenterPlugin;

/// <summary>Light, a heart, a chest or a support, lying on the ground.</summary>
internal sealed class Pickup : Body
{
    public BulletRule Rule = null!;

    /// <summary>How many times its light counts.</summary>
    public float Rate;

    /// <summary>In ticks.</summary>
    public int Age;

    public bool WasTaken;

    public override int TableId => Rule.Id;

    public void Fall(ulong uid, BulletRule rule, Vector2 place, float rate)
    {
        Appear(uid, place, Vector2.UnitX);
        Rule = rule;
        Rate = rate;
        Age = 0;
        WasTaken = false;
    }
}
