using System.Reflection;
using Google.Protobuf;

namespace LanternDrift.Client;

/// <summary>One handler method, turned into delegates so that a delivery needs no reflection.</summary>
internal abstract class ProtoHandler
{
    /// <summary>Null, with an error line, if the method can't be a handler.</summary>
    public static ProtoHandler? Bind(Type receiver, MethodInfo method)
    {
        var problem = $"RegistProtoEvent parameter error {receiver.Name} {method.Name}";
        if (method.GetParameters() is not [{ ParameterType: var message }] || method.ReturnType != typeof(void))
        {
            Log.Error(problem);
            return null;
        }

        if (message.GetProperty("Parser", BindingFlags.Public | BindingFlags.Static)?.GetValue(null) is not MessageParser parser)
        {
            Log.Error($"{problem} {message.Name}");
            return null;
        }

        return (ProtoHandler)Activator.CreateInstance(typeof(Bound<,>).MakeGenericType(receiver, message), method, parser)!;
    }

    /// <summary>The message that this handler takes: the one parsed before if it fits, otherwise parsed from the body.</summary>
    public abstract IMessage MessageFrom(ByteBuffer body, IMessage? parsedBefore);

    public abstract void Call(IProtoReceiver receiver, IMessage message);

    private sealed class Bound<TReceiver, TMessage>(MethodInfo method, MessageParser parser) : ProtoHandler
        where TReceiver : class
        where TMessage : class, IMessage
    {
        private readonly Action<TReceiver, TMessage> _call = method.CreateDelegate<Action<TReceiver, TMessage>>();

        private readonly Func<TMessage, eErrCode>? _errCode =
            typeof(TMessage).GetProperty("ErrCode", typeof(eErrCode))?.GetMethod!.CreateDelegate<Func<TMessage, eErrCode>>();

        public override IMessage MessageFrom(ByteBuffer body, IMessage? parsedBefore)
        {
            if (parsedBefore is TMessage) return parsedBefore;

            var message = (TMessage)parser.ParseFrom(body.Bytes);
            if (_errCode?.Invoke(message) is { } code and not eErrCode.eErrCode_Success)
                Log.Error($"Proto error {typeof(TMessage).Name} eErrCode.{code.DisplayName()}");
            return message;
        }

        public override void Call(IProtoReceiver receiver, IMessage message) => _call((TReceiver)receiver, (TMessage)message);
    }
}
