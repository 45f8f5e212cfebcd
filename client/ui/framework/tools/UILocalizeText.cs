namespace LanternDrift.Client;

/// <summary>Fills the text on its object from a key, once: <c>&lt;text key="button_all_ok"/&gt;</c>.</summary>
[Implied]
public sealed class UILocalizeText : Component
{
    [Bound("key")] public string _key = "";

    public void SetText() => SceneObject.Get<Label>()?.Text = UITools.GetLocalizeText(_key);

    protected override void OnCreate() => GameDataManager.AddLoadFinishEvent(SetText);
}
