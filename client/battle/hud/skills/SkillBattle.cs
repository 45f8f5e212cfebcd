namespace LanternDrift.Client;

/// <summary>A member's card, with health and energy. A click makes that member the leader.</summary>
public class SkillBattle : SkillBase
{
    private static readonly int _hashBurst = Animator.Id("Burst");
    private static readonly int _hashFocus = Animator.Id("Focus");
    private static readonly int _hashDead = Animator.Id("Dead");
    private static readonly int _hashHealth = Animator.Id("Health");

    [Bound] protected Graphic? _energyImage;
    [Bound] protected SceneObject? _energyFull;

    [Bound] private Slider? _energySlider;
    [Bound] private Slider? _hpSlider;
    [Bound] private Animator? _animator;

    /// <summary>
    /// Lights up a follower whose ultimate is charged. A tutorial finds it by its name, and presses it for the card.
    /// </summary>
    [Bound] private Button? _glow;

    /// <summary>The leader's mark. It is the animator that shows it, as it does the next one.</summary>
    [Bound] public SceneObject? _focus { get; private set; }

    [Bound] public SceneObject? _dead { get; private set; }

    public bool Glows => _glow.IsActive();

    public override void DeltaTimeUpdate(float deltaTime)
    {
        var actor = _Actor;
        var health = actor?.HealthShare() ?? 0;
        var energy = actor?.EnergyShare() ?? 0;
        _hpSlider?.Value = health;
        _energyImage?.FillAmount = energy;
        _energySlider?.Value = energy;
        if (_animator is null) return;

        _animator.SetFloat(_hashHealth, health);
        _animator.SetBool(_hashDead, actor is { _Dead: true });
        _animator.SetBool(_hashFocus, actor is not null && actor == Actor.MyActor);
        _animator.SetBool(_hashBurst, actor is { _Dead: false } && actor.HasFullEnergy());
    }

    public override void UseSkill()
    {
        if (_Actor is { _Dead: false } actor) actor.SwitchLeader();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _glow?.Clicked += UseSkill;
    }

    protected override void OnStart()
    {
        _ImgCD.SetActive(false);
        _animator?.KeepStateWhileHidden = true;

        // A tutorial may stop the HUD's clock before the card has had its first turn.
        DeltaTimeUpdate(0);
    }
}
