namespace LanternDrift.Client;

/// <summary>An actor's card in the member picker, with the number of its seat once it is chosen.</summary>
public sealed class UICellTeamActorList : Component
{
    [Bound] private ActorIconItem _actorIconItem = null!;
    [Bound] private SceneObject _imgSelected = null!;
    [Bound] private SceneObject _imgTeamOrder = null!;
    [Bound] private Label _textTeamOrder = null!;

    private bool _selected;

    /// <summary>Asks for a seat for the actor: its number from 1 on, or 0 when none is free.</summary>
    public Func<uint, int>? GetTeamOrder { get; set; }

    public Action<uint>? ReleaseTeamOrder { get; set; }

    /// <summary>Setting it redraws the card.</summary>
    public uint BaseId
    {
        get => _actorIconItem.BaseId;
        set => _actorIconItem.BaseId = value;
    }

    public void UpdateUI() => _actorIconItem.UpdateUI();

    public void SetSelected(bool selected, int order)
    {
        _selected = selected;
        _imgSelected.Active = selected;
        _imgTeamOrder.Active = selected;
        _textTeamOrder.Text = $"{order}";
    }

    protected override void OnCreate() => _actorIconItem.CustomOnClick = OnClick;

    private void OnClick()
    {
        if (_selected)
        {
            ReleaseTeamOrder?.Invoke(BaseId);
            SetSelected(false, 0);
            return;
        }

        var order = GetTeamOrder?.Invoke(BaseId) ?? 0;
        if (order != 0) SetSelected(true, order);
    }
}
