/*
 * Fills an icon from plain numbers through setters that can be called in any order. Numbers count
 * from 1 and the arrays from 0, so a lookup checks the range and then subtracts 1. A number
 * outside its array hides the sign for element or weapon type, but leaves frame and level
 * background as they were.
 */
namespace LanternDrift.Client;

/// <summary>What the icons of actors and weapons share. A template may leave out any part of it.</summary>
public class UIIconBase : Component
{
    [Bound] protected Label? _textLv;
    [Bound] protected Label? _textRarity;
    [Bound] protected Graphic? _bgLV;
    [Bound] protected Image? _imgFrame;
    [Bound] protected Image? _elementIcon;
    [Bound] protected Image? _weaponTypeIcon;
    [Bound] protected SceneObject? _rarityRoot;
    [Bound] protected List<Image?> _imgRarityList = [];
    [Bound] protected List<Image?> _imgEvoList = [];
    [Bound] protected Picture? _evoOn;
    [Bound] protected Picture? _evoOff;

    // In each of these, the first entry is for number 1.
    [Bound] protected Picture?[] _RarityIcon = [];
    [Bound] protected Picture?[] _ElementIcons = [];
    [Bound] protected Picture?[] _WeaponTypeIcons = [];

    [Bound] protected Color[] _RarityColor = [];

    /// <summary>0 hides the stars, and leaves frame, number and colour as they were.</summary>
    public void SetRarity(uint rarity)
    {
        // With five stars and a rarity of 3, entries 0 to 2 are shown and 3 and 4 hidden.
        for (var i = 0; i < _imgRarityList.Count; i++)
            _imgRarityList[i].SetActive(i < rarity);

        _rarityRoot?.Active = rarity != 0;
        // Needed for the lookups below as well: 0 would pass their range checks, and the index of
        // 0 - 1 would wrap around, as rarity is unsigned.
        if (rarity == 0) return;

        _textRarity?.Text = $"{rarity}";
        if (rarity <= _RarityIcon.Length) _imgFrame?.Picture = _RarityIcon[rarity - 1];
        if (rarity <= _RarityColor.Length) _bgLV?.Color = _RarityColor[rarity - 1];
    }

    public void SetElement(int type) => ShowSign(_elementIcon, _ElementIcons, type);

    public void SetWeaponType(int type) => ShowSign(_weaponTypeIcon, _WeaponTypeIcons, type);

    /// <summary>
    /// Level 0 hides the background and leaves the old text in the label. Without a label, the
    /// background isn't touched either.
    /// </summary>
    public void SetLV(uint lv)
    {
        if (_textLv is null) return;
        _bgLV.SetActive(lv != 0);
        if (lv != 0) _textLv.Text = UITools.GetLocalizeText("ui_actor_2", lv);
    }

    /// <summary>
    /// Swaps pictures only; whether the stars are seen is up to SetEnableEvo. Level 2 gives the
    /// first two _evoOn and the rest _evoOff.
    /// </summary>
    public void SetEvoLV(uint evoLv)
    {
        for (var i = 0; i < _imgEvoList.Count; i++)
            _imgEvoList[i]?.Picture = i < evoLv ? _evoOn : _evoOff;
    }

    public void SetEnableEvo(bool enable)
    {
        foreach (var star in _imgEvoList)
            star.SetActive(enable);
    }

    private static void ShowSign(Image? sign, Picture?[] pictures, int number)
    {
        var isKnown = number >= 1 && number <= pictures.Length;
        sign.SetActive(isKnown);
        if (isKnown) sign?.Picture = pictures[number - 1];
    }
}
