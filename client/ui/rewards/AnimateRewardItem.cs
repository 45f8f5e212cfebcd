namespace LanternDrift.Client;

/// <summary>Shows reward cells one after the other. The style "pops" gives each its entrance.</summary>
/// <param name="delayPlayTime">Seconds before the first one, and between two.</param>
public sealed class AnimateRewardItem(float delayPlayTime)
{
    private readonly List<SceneObject> _items = [];
    private readonly float _delayPlayTime = delayPlayTime;

    private float _delayPlayTimeCounter;
    private int _playIndex;

    /// <summary>Hides it until its turn comes.</summary>
    public void AddItem(SceneObject? item)
    {
        if (item.IsNull()) return;

        item.Active = false;
        _items.Add(item);
    }

    /// <summary>From the first one. Those that show already stay.</summary>
    public void Play()
    {
        _delayPlayTimeCounter = 0;
        _playIndex = 0;
    }

    /// <summary>The owner calls this once a frame.</summary>
    public void Update() => DelayPlay();

    private void DelayPlay()
    {
        if (_playIndex >= _items.Count) return;

        _delayPlayTimeCounter += Time.Delta;
        if (_delayPlayTimeCounter < _delayPlayTime) return;

        _delayPlayTimeCounter = 0;
        var item = _items[_playIndex++];
        if (item.IsNotNull()) item.Active = true;
    }
}
