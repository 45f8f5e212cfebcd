/*
 * Keeps the pages by type and passes redraws to the current one. Init must run before a page is
 * shown, as it gives the pages their way to the actor's id and hides them.
 */
namespace LanternDrift.Client;

/// <summary>Shows one page of the actor screen at a time. A type of page that the template lacks is ignored.</summary>
public sealed class ActorPageMgr : Component
{
    public enum ePageType { Info, Weapon, Equip, Skill, Evolution, Story }

    private readonly Dictionary<ePageType, ActorPageBase> _allPage = [];

    [Bound] private List<ActorPageBase> _pages = [];

    private UIActor _parent = null!;
    private ePageType _currentPage = ePageType.Info;

    public void Init(UIActor parent)
    {
        _parent = parent;
        foreach (var page in _pages)
        {
            page.SetParent(this);
            _allPage[page.GetPageType()] = page;
            page.HideUI();
        }
    }

    public uint GetBaseId() => _parent.GetBaseId();

    public void SetPage(ePageType pageType, bool forceUpdate = false)
    {
        // Info counts as current from the start although Init hides it, so the first showing has
        // to be forced.
        if (pageType == _currentPage && !forceUpdate) return;
        // Looked up before anything is hidden, so an unknown type leaves the current page on
        // screen.
        if (!_allPage.TryGetValue(pageType, out var page)) return;

        if (pageType != _currentPage) _allPage.GetValueOrDefault(_currentPage)?.HideUI();
        _currentPage = pageType;
        page.ShowUI();
    }

    public void SetPageParam(ePageType pageType, ulong param) => _allPage.GetValueOrDefault(pageType)?.SetPageParam(param);

    public void UpdateUI() => _allPage.GetValueOrDefault(_currentPage)?.UpdateUI();
}
