/*
 * Keeps the download screen's words in code, each in three languages. A text holds all its
 * versions and picks one only in ToString, by the language set at that moment, so a label shows a
 * changed language once its text is set again. UIDownload makes strings of them by ToString or
 * interpolation.
 */
namespace LanternDrift.Client;

/// <summary>A text in the game's three languages, for the one screen that shows before any table is loaded.</summary>
public sealed record BuiltInText(string English, string Simplified, string Traditional)
{
    /// <summary>
    /// Replaces the text a record would generate from its properties. Any language other than the
    /// two Chinese ones gets English.
    /// </summary>
    public override string ToString() => ClientOptions.Instance._Language switch
    {
        ClientOptions.ChineseSimplified => Simplified,
        ClientOptions.ChineseTraditional => Traditional,
        _ => English,
    };
}

/// <summary>
/// The order is English, Simplified, Traditional. All three are strings, so the compiler does not
/// notice a swap.
/// </summary>
public static class DownloadTexts
{
    public static readonly BuiltInText WaitingForAccount = new("Finding your account...", "正在确认账号…", "正在確認帳號…");
    public static readonly BuiltInText CheckingUpdates = new("Looking for updates...", "正在检查更新…", "正在檢查更新…");
    public static readonly BuiltInText LoadingTables = new("Loading the game data...", "正在载入游戏数据…", "正在載入遊戲資料…");
    public static readonly BuiltInText Downloading = new("Downloading new content...", "正在下载新内容…", "正在下載新內容…");
    public static readonly BuiltInText Starting = new("Lighting the lanterns...", "正在点灯…", "正在點燈…");

    public static readonly BuiltInText UpdateTitle = new("New content", "发现新内容", "發現新內容");
    public static readonly BuiltInText UpdateAdvice = new("The game needs it to start.", "下载完成后即可开始游戏。", "下載完成後即可開始遊戲。");
    public static readonly BuiltInText Download = new("Download", "下载", "下載");
    public static readonly BuiltInText Retry = new("Try again", "重试", "重試");
    public static readonly BuiltInText Quit = new("Quit", "退出", "離開");

    public static readonly BuiltInText AccountFailed = new("Your account is out of reach", "无法取得账号", "無法取得帳號");
    public static readonly BuiltInText SaveFailed = new("Your save is out of reach", "无法读写存档", "無法存取存檔");
    public static readonly BuiltInText TablesFailed = new("The game data didn't load", "游戏数据载入失败", "遊戲資料載入失敗");
    public static readonly BuiltInText SizeFailed = new("The update check failed", "检查更新失败", "檢查更新失敗");
    public static readonly BuiltInText DownloadFailed = new("The download broke off", "下载中断", "下載中斷");
    public static readonly BuiltInText StartFailed = new("The game couldn't start", "游戏无法启动", "遊戲無法啟動");

    public static readonly BuiltInText ConnectionAdvice =
        new("Check your connection and try again.", "请检查网络连接后重试。", "請檢查網路連線後重試。");
    /// <summary>
    /// Ends in a colon because UIDownload shows the data folder in the detail label that goes with
    /// it.
    /// </summary>
    public static readonly BuiltInText SaveAdvice = new(
            "It can't be read or written.\nSee whether the disk is full or this folder is locked:",
            "存档无法读取或写入。\n请检查磁盘是否已满，或以下文件夹是否被锁定：",
            "存檔無法讀取或寫入。\n請檢查磁碟是否已滿，或以下資料夾是否被鎖定：");
    /// <summary>
    /// Goes with a failed content download. The next run measures again and fetches only what is
    /// still missing.
    /// </summary>
    public static readonly BuiltInText ResumeAdvice = new(
            "Check your connection and free disk space.\nWhat has arrived is kept.",
            "请检查网络连接和磁盘空间。已下载的内容会保留。",
            "請檢查網路連線和磁碟空間。已下載的內容會保留。");
    /// <summary>
    /// Used where a connection is not the likely cause: tables that were loaded with a file missing
    /// or broken, and a start that failed at an address.
    /// </summary>
    public static readonly BuiltInText DamageAdvice = new(
            "A file is missing or damaged.\nIf trying again doesn't help, install the game anew.",
            "有文件缺失或损坏。如果重试无效，请重新安装游戏。",
            "有檔案遺失或損壞。如果重試無效，請重新安裝遊戲。");
}
