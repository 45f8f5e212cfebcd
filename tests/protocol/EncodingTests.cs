/*
 * Checks how the generated message classes read, write, compare and copy. Worked examples come
 * from encodings.tsv beside the test assembly, and the rules for text and default values are tried
 * on the fields that Schemas finds by reflection, so new messages are covered without a change
 * here. The remaining tests use a few chosen messages.
 */
using Google.Protobuf.Reflection;

namespace LanternDrift.Tests;

public class EncodingTests
{
    /// <summary>A line holds the message, the bytes read, the bytes written back and the diagnostic text.</summary>
    public static TheoryData<string, string, string, string> WorkedEncodings()
    {
        var rows = new TheoryData<string, string, string, string>();
        foreach (var line in File.ReadLines(Path.Combine(AppContext.BaseDirectory, "encodings.tsv")))
        {
            // A line needs four cells separated by tabs; with fewer, the indexing below throws
            // before any example runs.
            var cells = line.Split('\t');
            rows.Add(cells[0], cells[1], cells[2], cells[3]);
        }

        return rows;
    }

    [Theory]
    [MemberData(nameof(WorkedEncodings))]
    public void A_worked_encoding_is_read_shown_and_written_back(string name, string read, string written, string text)
    {
        // Single makes an unknown name fail here, as it would a name found twice.
        var parser = Schemas.Messages.Single(type => type.FullName == "msg." + name).Parser;
        var message = parser.ParseFrom(Convert.FromHexString(read));

        Assert.Equal(text, message.ToString());
        // ToHexString gives capital letters, so the third cell must use them too. It may differ
        // from the bytes read.
        Assert.Equal(written, Convert.ToHexString(message.ToByteArray()));
    }

    // Fails when an update of the generator has left some text field with the runtime's strict reading.
    [Fact]
    public void Every_text_field_reads_damaged_text_with_a_replacement_character()
    {
        var textFields = Schemas.Fields.Where(field => field.FieldType == FieldType.String).ToList();
        // Without a repeated text field, the list branch below would go untested, and Assert.All
        // would accept an empty list.
        Assert.Contains(textFields, field => field.IsRepeated);

        Assert.All(textFields, field =>
        {
            using var bytes = new MemoryStream();
            // Disposing the output flushes its buffer into the stream, so this block must end
            // before ToArray is called.
            using (var output = new CodedOutputStream(bytes))
            {
                output.WriteTag(field.FieldNumber, WireFormat.WireType.LengthDelimited);
                // WriteBytes puts the length 3 and the raw bytes, which a string couldn't carry:
                // 0xFF never occurs in UTF-8.
                output.WriteBytes(ByteString.CopyFrom((byte)'a', 0xFF, (byte)'b'));
            }

            var value = field.Accessor.GetValue(field.ContainingType.Parser.ParseFrom(bytes.ToArray()));
            Assert.Equal("a\uFFFDb", field.IsRepeated ? Assert.Single((IList<string>)value) : value);
        });
    }

    [Fact]
    public void A_field_set_to_its_default_is_written_but_equals_and_hashes_like_an_absent_one()
    {
        // Repeated fields are left out because they can't be set through the accessor, and message
        // fields because their absent value is null.
        Assert.All(Schemas.Fields.Where(field => !field.IsRepeated && field.FieldType != FieldType.Message), field =>
        {
            var absent = field.ContainingType.Parser.ParseFrom([]);
            var present = field.ContainingType.Parser.ParseFrom([]);
            field.Accessor.SetValue(present, field.Accessor.GetValue(absent));

            // Bytes appear although the value is the default, so presence is tracked. Equal
            // messages can therefore have different encodings.
            Assert.NotEmpty(present.ToByteArray());
            Assert.Equal(absent, present);
            Assert.Equal(absent.GetHashCode(), present.GetHashCode());
        });
    }

    [Fact]
    public void An_absent_field_reads_its_own_default_or_the_first_value_of_its_enum()
    {
        Assert.Equal(1u, new ItemEx().Multi);
        Assert.True(new PktFlag().IsLastPkt);
        Assert.Equal(10u, new GetNotices_CS().LangId);
        Assert.Equal(eTaskStatus.eTaskStatus_Null, new TaskInfo().Status);
        Assert.Equal(eErrCode.eErrCode_Success, new Actor_Create_SC().ErrCode);
    }

    [Fact]
    public void Null_text_is_refused_and_the_old_text_stays()
    {
        var chat = new ChatInfo { SenderName = "Mira" };

        Assert.Throws<ArgumentNullException>("value", () => chat.SenderName = null);
        Assert.Equal("Mira", chat.SenderName);
    }

    [Fact]
    public void A_clone_shares_nothing_that_can_change()
    {
        // The three changes below touch a nested message, an element of its list and the list
        // itself, so a copy that is shallow at any of these levels alters the bytes of push.
        var push = new MailNew_PC { Mail = new() { Title = "Gift", Attachs = { new MailAttach { AttachNum = 5 } } } };
        var before = push.ToByteArray();

        var clone = push.Clone();
        Assert.Equal(push, clone);
        clone.Mail.Title = "Bill";
        clone.Mail.Attachs[0].AttachNum = 6;
        clone.Mail.Attachs.Add(new MailAttach());

        Assert.Equal(before, push.ToByteArray());
    }
}
