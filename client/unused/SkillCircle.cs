namespace LanternDrift.Client;

/// <summary>The reach of a skill: a disc with a ring around it.</summary>
public sealed class SkillCircle : Component
{
    [Bound] private CircleDraw _circle = null!;
    [Bound] private CircleLineDraw _circleLine = null!;
    [Bound] private float _radius = 3;

    public float _Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            Build();
        }
    }

    protected override void OnStart() => Build();

    private void Build()
    {
        _circle._Radius = _radius;
        _circle.Build();
        _circleLine._Radius = _radius;
        _circleLine.Build();
    }
}
