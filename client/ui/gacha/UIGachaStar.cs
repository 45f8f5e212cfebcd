namespace LanternDrift.Client;

/// <summary>A place in the sky, where the star of one find rises.</summary>
public sealed class UIGachaStar : Component
{
    /// <summary>By rarity, from 0.</summary>
    [Bound] private List<SceneObject?> _starEffects = [];

    private SceneObject? _curStar;

    public void ShowStar(GlobalEnum.eRarity rarity) => ShowStar((int)rarity);

    public void ShowStar(int rarity)
    {
        if (_starEffects.ElementAtOrDefault(rarity) is not { } star) return;

        HideStar();
        _curStar = star;
        star.Active = true;
    }

    public void HideStar() => _curStar?.Active = false;

    protected override void OnCreate()
    {
        foreach (var star in _starEffects)
            star?.Active = false;
    }
}
