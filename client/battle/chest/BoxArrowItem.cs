/*
 * Spins one arrow to a random angle within its sector. Standby sets the angle that Play later
 * starts from, whatever the arrow shows by then.
 */
namespace LanternDrift.Client;

/// <summary>One arrow. It turns clockwise, against the wheel.</summary>
public sealed class BoxArrowItem : BoxSpinner
{
    [Bound] private Image _imgWheel = null!;

    private float _restAngle;

    public void Standby(float angle)
    {
        _restAngle = angle;
        RestAt(angle);
    }

    public void Play(BoxHitParam stop)
    {
        if (PlayParam is not { } play) return;

        var turns = BoxDice.Turns(play.ArrowRotateCountMin, play.ArrowRotateCountMax);
        // Whole turns lengthen the spin without moving the stop: -90 with 3 turns ends at -1170.
        var end = AngleWithin(stop) - UIBox.OneCircle * turns;
        Spin(_restAngle, end, new Timing(play.ArrowAniTime, play.ArrowDrogTime, play.ArrowDrogAngle));
    }

    protected override void TurnTo(float angle) => _imgWheel.SceneObject.LocalAngles = new Vector3(0, 0, angle);

    private static float AngleWithin(BoxHitParam stop)
    {
        if (stop == default) return BoxDice.AnyAngle();

        var liesAcrossTheTop = stop.StartAngle < stop.EndAngle;
        // A sector from 20 to 340 crosses the top, so its lower edge becomes -20 and the draw
        // still runs downwards.
        var lowerEdge = liesAcrossTheTop ? stop.EndAngle - UIBox.OneCircle : stop.EndAngle;
        return UIBox.AngleNormalize(BoxDice.AngleBetween(stop.StartAngle, lowerEdge), negative: true);
    }
}
