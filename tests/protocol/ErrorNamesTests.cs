/*
 * Checks the text shown for an error code: its name without the enum's prefix, or, for a number
 * that has no name, the digits with any minus sign.
 */
namespace LanternDrift.Tests;

public class ErrorNamesTests
{
    [Theory]
    [InlineData(0, "Success")]
    [InlineData(4, "KorridInvalid")]
    [InlineData(6, "BaseIdInvalid")]
    [InlineData(451, "IdError")]
    [InlineData(914, "Task4ActivityNoReward")]
    [InlineData(2370, "GuildEntrustionIsFull")]
    [InlineData(65001, "ServerReplyTimeZoneDifferent")]
    [InlineData(77, "77")]
    [InlineData(-1, "-1")]
    public void A_code_is_shown_by_its_recased_name_or_its_digits(int code, string shown) =>
        Assert.Equal(shown, ((eErrCode)code).DisplayName());
}
