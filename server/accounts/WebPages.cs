/*
 * Builds each page by joining the shared Head with its own text, and picks it by path. At compares
 * the path exactly, case included, and expects it without a query, as WebRequest.Path supplies it.
 * A null tells AccountService to treat the request as a service call instead.
 */
namespace LanternDrift.Server;

/// <summary>The pages that the game opens in the player's browser.</summary>
internal static class WebPages
{
    /// <summary>
    /// Leaves the body element open, so it must come first and the page's paragraphs directly
    /// after.
    /// </summary>
    private const string Head = """
        <!doctype html><title>Lantern Drift</title>
        <body style="background: #0E1726; color: #F4F1E8; font: 24px sans-serif; text-align: center; margin: 30vh 15vw 0">
        """;

    private const string Survey = """
        <p>You are playing on your own machine, so there is nobody to ask questions. Fair winds!
        <p lang="zh">你正在本机游玩，没有需要回答的问题。一路顺风！
        """;

    private const string Privacy = """
        <p>You are playing on your own machine. Your player, your settings and the log are files there, and the game sends them
        to nobody. Delete them, and nothing is left. The README tells where they lie.
        <p lang="zh">你正在本机游玩。存档、设置和日志都是本机上的文件，游戏不会把它们发给任何人。
        删掉它们，就什么都不会留下。文件的位置见 README。
        """;

    /// <summary>Null for a path that is no page.</summary>
    public static string? At(string? path) => path switch
    {
        "/tessel/answer/index.html" => Head + Survey,
        "/privacy_policy" => Head + Privacy,
        _ => null,
    };
}
