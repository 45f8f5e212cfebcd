using System.Collections;
using Google.Protobuf.Reflection;

namespace LanternDrift.Tests;

public class DamagedInputTests
{
    [Theory]
    [InlineData("98")] // ends inside a tag
    [InlineData("08E9")] // ends inside a number
    [InlineData("08FFFFFFFFFFFFFFFFFFFF01")] // a number of eleven bytes
    [InlineData("0001")] // field 0
    [InlineData("0E01")] // wire type 6
    [InlineData("0F01")] // wire type 7
    [InlineData("0C")] // the end of a group that never began
    [InlineData("12050801")] // a child longer than the input
    [InlineData("12021A0541414141")] // a text longer than its child
    [InlineData("12FFFFFFFF0F")] // a negative length
    public void Malformed_bytes_are_an_invalid_message(string hex) =>
        Assert.Throws<InvalidProtocolBufferException>(() => MailList_SC.Parser.ParseFrom(Convert.FromHexString(hex)));

    [Fact]
    public void A_whole_frame_of_nested_groups_is_refused_before_the_stack_runs_out()
    {
        byte[] groups = [.. Enumerable.Repeat<byte>(0x0B, 32_000), .. Enumerable.Repeat<byte>(0x0C, 32_000)];

        Assert.Throws<InvalidProtocolBufferException>(() => Item.Parser.ParseFrom(groups));
    }

    // On a worker, so that a parser that hangs fails the test.
    [Fact(Timeout = 120_000)]
    public Task Cut_changed_and_random_bytes_give_a_message_or_an_invalid_message_error() => Task.Run(() =>
    {
        var random = new Random(1);
        foreach (var type in Schemas.Messages)
        {
            var whole = Filled(type, random);
            var bytes = whole.ToByteArray();
            Assert.Equal(whole, type.Parser.ParseFrom(bytes));

            foreach (var damaged in Damage(bytes, random))
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                var failure = Record.Exception(() => type.Parser.ParseFrom(damaged));
                var allocated = GC.GetAllocatedBytesForCurrentThread() - before;

                if (failure is not (null or InvalidProtocolBufferException) || allocated > 1_000_000)
                    Assert.Fail($"{type.Name} from {Convert.ToHexString(damaged)}: {allocated} bytes allocated. {failure}");
            }
        }
    });

    private static IEnumerable<byte[]> Damage(byte[] bytes, Random random)
    {
        // Lengths that a careless reader would allocate, or overflow on: 256 MB, the largest, and -1.
        byte[][] lengths = [[0x80, 0x80, 0x80, 0x80, 0x01], [0xFF, 0xFF, 0xFF, 0xFF, 0x07], [0xFF, 0xFF, 0xFF, 0xFF, 0x0F]];
        for (var round = 0; round < 20; round++)
        {
            var noise = new byte[random.Next(1, 40)];
            random.NextBytes(noise);
            yield return noise;
            if (bytes.Length == 0) continue;

            var at = random.Next(bytes.Length);
            yield return bytes[..at];
            yield return [.. bytes[..at], noise[0], .. bytes[(at + 1)..]];
            // Read as a tag, this byte now announces a length: a text, a child, a packed list or an unknown field.
            yield return [.. bytes[..at], (byte)(bytes[at] & 0x78 | 2), .. lengths[round % lengths.Length], .. bytes[(at + 1)..]];
        }
    }

    private static IMessage Filled(MessageDescriptor type, Random random)
    {
        var message = type.Parser.ParseFrom([]);
        foreach (var field in type.Fields.InFieldNumberOrder())
        {
            if (field.IsRepeated) ((IList)field.Accessor.GetValue(message)).Add(ValueFor(field, random));
            else field.Accessor.SetValue(message, ValueFor(field, random));
        }

        return message;
    }

    private static object ValueFor(FieldDescriptor field, Random random) => field.FieldType switch
    {
        FieldType.Message => Filled(field.MessageType, random),
        FieldType.Enum => Enum.ToObject(field.EnumType.ClrType, random.Next(-1, 300)),
        FieldType.String => "lantern 灯",
        FieldType.Bytes => ByteString.CopyFrom(0, 0xFF),
        FieldType.Bool => true,
        FieldType.Float => random.NextSingle(),
        FieldType.Int32 => random.Next(-100, 1000),
        FieldType.UInt32 => (uint)random.Next(1000),
        FieldType.Int64 => -random.NextInt64(),
        FieldType.UInt64 => (ulong)random.NextInt64(),
        _ => throw new NotSupportedException($"{field.FullName} is a {field.FieldType}"),
    };
}
