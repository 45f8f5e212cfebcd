namespace LanternDrift.Client;

/// <summary>Put into a scene, it sets the tag logger's switch and filter. A filter that is set elsewhere shows here.</summary>
public sealed class TagLogWidget : Component
{
    [Bound] public bool _enableTagLog = true;
    [Bound] public TagEnum _showTags = TagEnum.all;

    private bool _appliedEnable;

    protected override void OnCreate()
    {
        checkVal(force: true);
        TagLog.OnChangeTagEvent += TagLog_OnChangeTagEvent;
    }

    protected override void OnUpdate() => checkVal(force: false);

    protected override void OnDestroy() => TagLog.OnChangeTagEvent -= TagLog_OnChangeTagEvent;

    private void checkVal(bool force)
    {
        if (force || _enableTagLog != _appliedEnable)
        {
            _appliedEnable = _enableTagLog;
            TagLog.EnableLog = _enableTagLog;
        }

        TagLog.SetTagLogFilter(_showTags);
    }

    private void TagLog_OnChangeTagEvent(TagEnum filter) => _showTags = filter;
}
