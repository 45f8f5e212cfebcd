namespace LanternDrift.Client;

/// <summary>A part of a screen that receives server and UI messages itself. Overrides of its two steps call the base.</summary>
public abstract class UICommonBase : Component, IProtoReceiver
{
    public void SetupCommonBase(bool register)
    {
        if (register)
        {
            ProtoEventManager.RegistEventObject(this);
            UIManager.UIMsgReg(this);
        }
        else
        {
            ProtoEventManager.UnregistEventObject(this);
            UIManager.UIMsgUnreg(this);
        }
    }

    protected override void OnCreate() => SetupCommonBase(true);

    protected override void OnDestroy() => SetupCommonBase(false);
}
