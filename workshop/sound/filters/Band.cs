namespace LanternDrift.Workshop;

/// <summary>Lets through what lies around a pitch, which may move meanwhile: a state-variable band-pass filter.</summary>
/// <param name="width">The band's width as a share of its pitch.</param>
public sealed class Band(double hertz, double width)
{
    // In hertz: a pitch on the move stops here.
    private const double LowestPitch = 20;
    private const double HighestPitch = 16000;

    private double _low;
    private double _band;
    private double _tune = Math.Tan(Math.PI * hertz / Instrument.Rate);

    public void Move(double to) =>
        _tune = Math.Tan(Math.PI * Math.Clamp(to, LowestPitch, HighestPitch) / Instrument.Rate);

    public double Pass(double sample)
    {
        var high = (sample - (width + _tune) * _band - _low) / (1 + _tune * (_tune + width));
        var band = _tune * high + _band;
        var low = _tune * band + _low;
        _band = _tune * high + band;
        _low = _tune * band + low;
        return width * band;
    }
}
