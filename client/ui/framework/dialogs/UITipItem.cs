namespace LanternDrift.Client;

/// <summary>One toast. It lives as long as its animator's first state, if it has one.</summary>
public sealed class UITipItem : Component
{
    [Bound] private Label _text = null!;
    [Bound] private float _lifeTime = 2;

    private double _openTime;

    public void Show(string text)
    {
        _text.Text = text;
        SceneObject.Active = true;
    }

    protected override void OnCreate() =>
        _lifeTime = SceneObject.Get<Animator>()?.States.Select(state => state.Length).FirstOrDefault(_lifeTime) ?? _lifeTime;

    protected override void OnEnable() => _openTime = Time.Now;

    protected override void OnUpdate()
    {
        if (Time.Now - _openTime > _lifeTime) SceneObject.Active = false;
    }
}
