using System.Runtime.CompilerServices;

namespace LanternDrift.Client;

/// <summary>A message with one answer, however the player closes it.</summary>
public sealed class UIHint : UIDialogBase
{
    public const string Address = "AddressableBundle/UI/UIConfirm/UIHint" + Template.Extension;

    [Bound] private Button _buttonClose = null!;

    private Action? _OnSubmit;

    /// <summary>The texts come localized.</summary>
    public static void Open(Action? onSubmit, string message, string title = "") =>
        UIManager.OpenUIPanel<UIHint>(Address, panel =>
        {
            panel._OnSubmit = onSubmit;
            panel.SetTexts(message, title);
        });

    /// <summary>For a reply's handler: whether the server refused. If so, a hint names the handler and the reason.</summary>
    public static bool Refused(eErrCode code, [CallerMemberName] string handler = "")
    {
        if (code == eErrCode.eErrCode_Success) return false;

        Open(null, UITools.DescribeRefusal(code, $"{handler} fail error:"));
        return true;
    }

    protected override void OnStart()
    {
        _buttonSubmit.Clicked += OnSumbit;
        _buttonClose.Clicked += OnSumbit;
    }

    private void OnSumbit() => CloseThen(_OnSubmit);
}
