using System.Buffers.Binary;
using Google.Protobuf;

namespace LanternDrift.Server;

/// <summary>A message on the wire: id and length, two little-endian bytes each, then the body.</summary>
/// <remarks>The client frames with code of its own, so that a mistake on one side cannot cancel out on the other.</remarks>
internal readonly record struct Frame(eMsgID Id, byte[] Body)
{
    public const int HeaderSize = 4;

    public static Frame Of(IMessage message)
    {
        var body = message.ToByteArray();
        return body.Length <= ushort.MaxValue
            ? new Frame(MessageIds.IdOf(message), body)
            : throw new Refusal(eErrCode_Param);
    }

    public byte[] ToBytes()
    {
        var bytes = new byte[HeaderSize + Body.Length];
        BinaryPrimitives.WriteUInt16LittleEndian(bytes, (ushort)Id);
        BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(2), (ushort)Body.Length);
        Body.CopyTo(bytes, HeaderSize);
        return bytes;
    }
}
