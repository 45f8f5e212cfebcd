namespace LanternDrift.Client;

/// <summary>A button that belongs to a member of the squad, with a picture and a cooldown.</summary>
public class SkillBase : Component
{
    [Bound] protected Button _btnSkill = null!;
    [Bound] protected Image _ImgSkill = null!;

    /// <summary>Covers the share of the cooldown that is left.</summary>
    [Bound] protected Graphic? _ImgCD;

    /// <summary>Seconds.</summary>
    protected float _cdTimeMax = 3;

    private readonly WeakReference<Actor?> _actor = new(null);

    [Bound] private Label? _textCD;

    /// <summary>The seconds that are left.</summary>
    private float _cdTime;

    private int _skillId;

    public ulong _UID { get; set; }

    /// <summary>None once the view is gone. Setting it shows the member's portrait.</summary>
    public Actor? _Actor
    {
        get => _actor.Live();
        set
        {
            SetActor(value);
            if (value is null) return;

            _UID = value._UID;
            if (BattleRows.Actor(value._ID) is { } row) UITools.SetRawImage(_ImgSkill, row.SmallIcon);
            NameForTutorials();
        }
    }

    public void SetActor(Actor? actor) => _actor.SetTarget(actor);

    /// <param name="skillId">0 hides the button.</param>
    public void InitData(int skillId)
    {
        _skillId = skillId;
        if (_skillId == 0) _btnSkill.SetActive(false);
        SceneObject.Active = true;
    }

    public void StartCD() => UpdateCD(_cdTimeMax);

    public void UpdateCD(float cdTime)
    {
        var showsAnotherTenth = _cdTime <= 0 || MathF.Round(cdTime, 1) != MathF.Round(_cdTime, 1);
        _cdTime = cdTime;
        _ImgCD.SetActive(cdTime > 0);
        if (cdTime <= 0) return;

        _ImgCD?.FillAmount = UITools.GetFillAmount(cdTime, _cdTimeMax);
        if (showsAnotherTenth) _textCD?.Text = FormattableString.Invariant($"{cdTime:f1}");
    }

    public virtual void DeltaTimeUpdate(float deltaTime)
    {
        if (!_btnSkill.IsActive() || _Actor is not { } actor) return;

        _cdTimeMax = actor.Value(UnitAttribute.SkillCDMax);
        UpdateCD(_cdTimeMax - actor.Value(UnitAttribute.SkillCD));
    }

    public virtual bool IsUsable() =>
        _Actor is { } actor && actor.Value(UnitAttribute.SkillCD) >= actor.Value(UnitAttribute.SkillCDMax);

    public virtual void UseSkill()
    {
        if (_Actor is { } actor) Actor.CastSkillC.Do(actor);
    }

    protected override void OnCreate() => _btnSkill.Clicked += UseSkill;

    // The hidden original stands among the cards, so that they count from 1. A card that is bound again keeps its number.
    private void NameForTutorials()
    {
        if (_btnSkill.SceneObject.Get<UIGuideItem>() is not null) return;

        UIGuideItem.Mark(_btnSkill.SceneObject, $"SelectActorButton{SceneObject.Parent?.Children.Count - 1}");
    }
}
