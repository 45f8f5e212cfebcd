namespace LanternDrift.Client;

/// <summary>One rung of <see cref="UIActorFavorability"/>. It knows its actor and level, and draws nothing.</summary>
public sealed class ActorFavorabilityCell : Component
{
    [Bound] public Image? _imgHeart;
    [Bound] public Label? _textLevel;
    [Bound] public Label? _textReward;
    [Bound] public UIItemIcon? _itemReward;
    [Bound] public Graphic? _imgLine;
    [Bound] public Image? _imgLock;

    public uint _baseId { get; private set; }

    public uint _favorabilityLevel { get; private set; }

    public void SetData(uint actorBaseId, uint favorabilityLevel)
    {
        _baseId = actorBaseId;
        _favorabilityLevel = favorabilityLevel;
    }
}
