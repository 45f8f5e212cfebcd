/*
 * Checks the table between message ids and classes in both directions: ClassOf and ParserOf lead
 * from an id to a class, IdOf leads back.
 */
namespace LanternDrift.Tests;

public class MessageIdsTests
{
    [Theory]
    [InlineData(200, typeof(AccountCheck_CS))]
    [InlineData(1350, typeof(ModuleClick_SC))]
    [InlineData(4009, typeof(GetRankWorld_SC))]
    [InlineData(10002, typeof(PMsgMapEnterMapBroadcastS))]
    [InlineData(10011, typeof(PMsgNpcInfoS))]
    [InlineData(1275, typeof(OperationBindInvitation_GW))]
    [InlineData(0, null)]
    [InlineData(206, null)]
    [InlineData(7, null)] // no id at all
    public void An_id_names_the_class_of_its_body(int id, Type? expected)
    {
        Assert.Equal(expected, MessageIds.ClassOf((eMsgID)id));
        // Parsing no bytes gives an empty message, whose type shows which class the parser builds.
        Assert.Equal(expected, MessageIds.ParserOf((eMsgID)id)?.ParseFrom([]).GetType());
    }

    [Fact]
    public void Every_id_with_a_class_is_found_again_from_its_message()
    {
        var ids = Enum.GetValues<eMsgID>().Where(id => MessageIds.ClassOf(id) is not null).ToList();

        // The fixed count reveals a lost entry, which the filter above would hide. Adding a
        // message means raising it.
        Assert.Equal(775, ids.Count);
        Assert.All(ids, id => Assert.Equal(id, MessageIds.IdOf(MessageIds.ParserOf(id)!.ParseFrom([]))));
    }

    [Fact]
    public void A_record_has_no_id()
    {
        // A type without an id gives null, but a message without one throws.
        Assert.Null(MessageIds.IdOf(typeof(ItemEx)));
        Assert.Throws<ArgumentException>(() => MessageIds.IdOf(new ItemEx()));
    }
}
