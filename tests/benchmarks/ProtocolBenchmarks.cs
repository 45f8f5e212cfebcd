/*
 * Parses the same bytes with the game's message classes and with the Plain ones, so that their
 * ratio shows the cost of the adjustment alone. The mails are built once, before the measuring.
 */
using Google.Protobuf;
using Msg;

namespace LanternDrift.Tests;

public static class ProtocolBenchmarks
{
    /// <summary>What it costs that our classes forgive damaged text, on the reply that holds the most text.</summary>
    [Benchmark]
    public static void ParsingMails()
    {
        var list = new MailList_SC { MailType = eMailType.eMailType_System, Total = 100, IsEnd = true };
        list.Mails.AddRange(Enumerable.Range(1, 100).Select(Mail));
        var bytes = list.ToByteArray();

        var ratio = Figure.Ratio(
            () => MailList_SC.Parser.ParseFrom(bytes), () => Plain.MailList_SC.Parser.ParseFrom(bytes), calls: 20, rounds: 300);
        Figure.AtMost("parsing 100 mails beside unadjusted classes", ratio, 1.15, "times");
    }

    /// <summary>
    /// The content repeats a sentence of 65 characters five times, so text makes up most of each
    /// mail and the handling of strings dominates the parse.
    /// </summary>
    private static MailDetail Mail(int number) => new()
    {
        Guid = 7_000_000_000 + (ulong)number,
        SenderName = "The harbour office",
        Title = $"Supplies for night {number}",
        Content = string.Concat(Enumerable.Repeat("The lanterns held through the night, and the harbour thanks you. ", 5)),
        Attachs = { new MailAttach { AttachType = 1001, AttachNum = 500 }, new MailAttach { AttachType = 2003, AttachNum = 2 } },
        SendTime = 1_800_000_000,
    };
}
