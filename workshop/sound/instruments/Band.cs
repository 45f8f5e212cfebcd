namespace LanternDrift.Workshop;

/// <summary>A band-pass filter whose middle may move while it runs.</summary>
public sealed class Band(double hertz, double width)
{
    private double _low;
    private double _band;
    private double _tune = Math.Tan(Math.PI * hertz / Instrument.Rate);

    public void Move(double to) => _tune = Math.Tan(Math.PI * Math.Clamp(to, 20, 16000) / Instrument.Rate);

    public double Pass(double sample)
    {
        double high = (sample - (width + _tune) * _band - _low) / (1 + _tune * (_tune + width));
        double band = _tune * high + _band;
        double low = _tune * band + _low;
        _band = _tune * high + band;
        _low = _tune * band + low;
        return width * band;
    }
}
