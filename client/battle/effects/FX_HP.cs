/*
 * Draws up to three bars by scaling each along x, and turns them to the camera on each update.
 * LoadFor brings the prefab in under a unit and hands it over once loaded; the owner then picks
 * the skill bar with Setup and passes shares through SetValue. UpdateValue clamps the stored
 * shares and draws them.
 */
namespace LanternDrift.Client;

/// <summary>The bars over a unit: its health and, for the leader, how far its weapon is.</summary>
public sealed class FX_HP : Component
{
    private const string Address = "AddressableBundle/model/fx/character/common/fx_hp.prefab";

    private static readonly Vector3 _belowUnit = new(0, -0.5f, 0);
    private static readonly int _hashHealth = Animator.Id("Health");

    [Bound] private SceneObject _hp = null!;
    [Bound] private SceneObject attack = null!;
    [Bound] private SceneObject skill = null!;
    [Bound] private SceneObject _skillRoot = null!;

    /// <summary>Colours the health by how much is left.</summary>
    [Bound] private Animator? _animator;

    private float _valueHP;
    private float _valueAttack;
    private float _valueSkill;

    /// <summary>A maximum of 0 counts as 1.</summary>
    public static float Share(float value, float maximum) => maximum == 0 ? value : value / maximum;

    public static void LoadFor(SceneObject unit, Action<FX_HP> onArrival) =>
        LoadFileManager.LoadAndInstantiate<FX_HP>(Address, unit).Completed += bar =>
        {
            // Without a bar onArrival never runs, so a caller must cope with having none.
            if (bar is null) return;
            bar.SceneObject.LocalPosition = _belowUnit;
            onArrival(bar);
        };

    public void Setup(bool showSkill) => _skillRoot.Active = showSkill;

    /// <summary>Each from 0 to 1.</summary>
    public void SetValue(float hp, float attack, float skill)
    {
        // The parameters attack and skill hide the scene objects of the same names here;
        // UpdateValue uses the objects.
        _valueHP = hp;
        _valueAttack = attack;
        _valueSkill = skill;
        UpdateValue();
    }

    public void UpdateValue()
    {
        Fill(_hp, ref _valueHP);
        Fill(attack, ref _valueAttack);
        Fill(skill, ref _valueSkill);
        _animator?.SetFloat(_hashHealth, _valueHP);
    }

    protected override void OnUpdate()
    {
        if (CameraController._Camera is { } camera) SceneObject.Rotation = camera.SceneObject.Rotation;
    }

    private static void Fill(SceneObject bar, ref float value)
    {
        // Written back through the ref, so the animator gets the clamped health too: Share(5, 0)
        // gives 5, which becomes 1.
        value = Math.Clamp(value, 0, 1);
        bar.LocalScale = new Vector3(value, 1, 1);
    }
}
