namespace LanternDrift.Client;

/// <summary>How the hub and the "go" buttons reach the other screens. One that isn't there yet gets a toast.</summary>
public static class Routes
{
    public static void ToOptions() => Open("UIOptions/UIOptions");

    public static void ToRanking(GlobalEnum.eOperationType type) => NotOpenYet();

    public static void ToAnnouncements(int page) => NotOpenYet();

    private static void Open(string screen)
    {
        var address = $"AddressableBundle/UI/{screen}{Template.Extension}";
        if (Assets.Exists(address)) UIManager.OpenUIPanel(address);
        else NotOpenYet();
    }

    private static void NotOpenYet() => UITip.ShowTip("label_all_not_open");
}
