using System.Reflection;
using Google.Protobuf;

namespace LanternDrift.Client;

/// <summary>The invoker of one handler method, turned into delegates so that a delivery needs no reflection.</summary>
internal abstract class DoEvent
{
    /// <summary>Null, with an error line, if the method can't be a handler.</summary>
    public static DoEvent? Bind(Type receiver, MethodInfo method)
    {
        var problem = $"RegistProtoEvent parameter error {receiver.Name} {method.Name}";
        if (method.GetParameters() is not [{ ParameterType: var protoType }] || method.ReturnType != typeof(void))
        {
            Log.Error(problem);
            return null;
        }

        var parserProperty = protoType.GetProperty("Parser", BindingFlags.Public | BindingFlags.Static);
        if (parserProperty?.GetValue(null) is not MessageParser parser)
        {
            Log.Error($"{problem} {protoType.Name}");
            return null;
        }

        return (DoEvent)Activator.CreateInstance(typeof(Bound<,>).MakeGenericType(receiver, protoType), method, parser)!;
    }

    /// <summary>The message that this handler takes: the one parsed before if it fits, otherwise parsed from the body.</summary>
    public abstract IMessage MessageFrom(ByteBuffer body, IMessage? parsedBefore);

    public abstract void Call(IProtoReceiver receiver, IMessage message);

    private sealed class Bound<TReceiver, TMessage>(MethodInfo method, MessageParser parser) : DoEvent
        where TReceiver : class
        where TMessage : class, IMessage
    {
        private readonly Action<TReceiver, TMessage> _call = method.CreateDelegate<Action<TReceiver, TMessage>>();

        private readonly Func<TMessage, eErrCode>? ErrCodeProperty =
            typeof(TMessage).GetProperty("ErrCode", typeof(eErrCode))?.GetMethod!.CreateDelegate<Func<TMessage, eErrCode>>();

        public override IMessage MessageFrom(ByteBuffer body, IMessage? parsedBefore)
        {
            if (parsedBefore is TMessage) return parsedBefore;

            var message = (TMessage)parser.ParseFrom(body.Bytes);
            if (ErrCodeProperty?.Invoke(message) is { } code and not eErrCode.eErrCode_Success)
                Log.Error($"Proto error {typeof(TMessage).Name} eErrCode.{code.DisplayName()}");
            return message;
        }

        public override void Call(IProtoReceiver receiver, IMessage message) => _call((TReceiver)receiver, (TMessage)message);
    }
}
