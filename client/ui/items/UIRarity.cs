namespace LanternDrift.Client;

/// <summary>Dresses a card or a banner by rarity. A template may leave out any part of it.</summary>
public sealed class UIRarity : Component
{
    [Bound] private Label? _textName;
    [Bound] private List<Graphic?> _stars = [];

    /// <summary>By rarity, from 0. Only the one of the present rarity shows.</summary>
    [Bound] private List<Graphic?> _raritySprites = [];

    /// <summary>By rarity, from 0.</summary>
    [Bound] private List<Color> _rarityColor = [];

    [Bound] private List<Graphic?> _graphicsToChangeColor = [];

    public void SetName(string name) => _textName?.Text = name;

    public void SetRarity(GlobalEnum.eRarity rarity) => SetRarity((int)rarity);

    public void SetRarity(int rarity)
    {
        SetStar(rarity);
        SetSprites(rarity);
        SetColor(rarity);
    }

    public void SetStar(int starNum)
    {
        for (var i = 0; i < _stars.Count; i++)
            _stars[i].SetActive(i < starNum);
    }

    public void SetSprites(int starNum)
    {
        // All go off first: one graphic may stand for several rarities, and its entrance is to play each time.
        foreach (var sprite in _raritySprites)
            sprite.SetActive(false);

        _raritySprites.ElementAtOrDefault(starNum).SetActive(true);
    }

    public void SetColor(int rarity)
    {
        if (rarity >= 0 && rarity < _rarityColor.Count) SetColor(_rarityColor[rarity]);
    }

    public void SetColor(Color color)
    {
        foreach (var graphic in _graphicsToChangeColor)
            graphic?.Color = color;
    }
}
