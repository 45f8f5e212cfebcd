namespace LanternDrift.Client;

/// <summary>A card to pick. A click takes it at once; automatic play shows its pick first, behind the screen lock.</summary>
public abstract class ChoiceCard : Component
{
    [Bound] private Button _button = null!;

    /// <summary>The seconds for which an automatic pick is shown.</summary>
    [Bound] private float _doTimeMax = 1;

    private float _doTime;
    private bool _do;

    /// <summary>Whether an automatic pick of this card is under way.</summary>
    public bool IsDo => _do;

    /// <summary>Starts the automatic pick of one of the cards, unless one is under way.</summary>
    public static void PickAny<T>(List<T> cards, Random random) where T : ChoiceCard
    {
        if (cards.Count == 0 || cards.Exists(static card => card.IsDo)) return;

        cards[random.Next(cards.Count)].LateDo(unClick: true);
    }

    /// <summary>Takes the card.</summary>
    public abstract void Do();

    /// <param name="unClick">Nobody has pressed the card, so it plays the press by itself.</param>
    public void LateDo(bool unClick)
    {
        if (_do) return;

        _do = true;
        _doTime = 0;
        UIScreenBlock.SetBlock(true);
        _button.Interactable = false;
        if (unClick) SceneObject.Get<Animator>()?.SetTrigger("Pressed");
    }

    protected override void OnCreate()
    {
        _button.Clicked += Do;

        // The cards arrive one after another.
        SceneObject.Get<Animator>()?.SetInt("Place", SceneObject.SiblingIndex);
    }

    protected override void OnUpdate()
    {
        if (!_do) return;

        _doTime += Time.Delta;
        if (_doTime < _doTimeMax) return;

        EndAutomaticPick();
        Do();
    }

    protected override void OnDisable() => EndAutomaticPick();

    private void EndAutomaticPick()
    {
        if (!_do) return;

        _do = false;
        UIScreenBlock.SetBlock(false);
        _button.Interactable = true;
    }
}
