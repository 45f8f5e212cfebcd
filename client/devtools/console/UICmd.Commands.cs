using System.Reflection;
using Google.Protobuf;

namespace LanternDrift.Client;

// Typed lines. Each is a command of the client, or else goes to the server as a game-master code.
public sealed partial class UICmd
{
    private const BindingFlags OwnPublicStatic = BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly;

    private readonly Dictionary<string, CmdProcessFunc> _ClientCmd = [];

    [Bound] private SceneObject _inputCmd = null!;
    [Bound] private Label _textStatus = null!;

    /// <returns>Whether the line was handled.</returns>
    public delegate bool CmdProcessFunc(CmdParams cmdParams);

    /// <summary>Nothing comes back. Whether this account may use the code is for the server to check.</summary>
    public static void SendGMCode(string strCode)
    {
        NetManager.Instance.SendMessage((ushort)eMsgID.eMsg_Pm_CS, new ByteBuffer(GMCode(strCode).ToByteArray()));
        Log.Info($"Send GMCode:{strCode}");
    }

    public void RegisterAllClientCmd()
    {
        foreach (var type in GameTypes.All)
        {
            if (!type.IsGenericType) RegisterClientCmdsOf(type);
        }
    }

    /// <summary>It takes the place of an earlier command with that key.</summary>
    public void RegisterClientCmd(string cmdKey, CmdProcessFunc func) => _ClientCmd[cmdKey] = func;

    /// <summary>A line reads "key a,b,c". Spaces behind the key are dropped.</summary>
    /// <returns>False when the line is no command, or its command refuses it or throws.</returns>
    public bool ExecuteClientCmd(string cmd)
    {
        var words = cmd.Split(' ');
        if (!_ClientCmd.TryGetValue(words[0], out var command)) return false;

        try
        {
            return command(new CmdParams(string.Concat(words[1..]).Split(',')));
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
    }

    internal void RegisterClientCmdsOf(Type type)
    {
        foreach (var method in type.GetMethods(OwnPublicStatic))
        {
            if (method.GetCustomAttribute<ClientCmdFuncAttribute>() is not { } mark) continue;

            if (FitsAsCommand(method)) RegisterClientCmd(mark.CmdKey, method.CreateDelegate<CmdProcessFunc>());
            else Log.Error($"RegisterAllClientCmd parameter error {type.Name} {method.Name}");
        }
    }

    private static bool FitsAsCommand(MethodInfo method) =>
        method.GetParameters() is [var only]
        && only.ParameterType == typeof(CmdParams)
        && method.ReturnType == typeof(bool)
        && !method.IsGenericMethod;

    private static Pm_CS GMCode(string line) => new() { StrParam = line };

    private static bool FitsIntoFrame(string line) => GMCode(line).CalculateSize() <= ushort.MaxValue;

    private void SendCmd() => _textStatus.Text = Markup.Literal(RunLines(_inputCmd.Get<TextField>()!.Text));

    /// <returns>The status line.</returns>
    private string RunLines(string input)
    {
        if (NetManager.Instance.GetCurrentConnecter()?.IsConnect() != true) return "No connect!!!";

        var lines = input.Split('\n');
        if (!Array.TrueForAll(lines, FitsIntoFrame)) return "Line too long!!!";

        foreach (var line in lines)
        {
            if (!ExecuteClientCmd(line)) SendGMCode(line);
        }

        return $"send OK!({input})";
    }
}
