namespace LanternDrift.Client;

// What the player reads when the server has said no.
public static partial class UITools
{
    /// <summary>The text for trouble with the save, which only the player can mend. Null for any other refusal.</summary>
    public static string? SaveTroubleKey(eErrCode code) => code switch
    {
        eErrCode.eErrCode_ObjOptAndSave => "label_all_save_trouble",
        eErrCode.eErrCode_Server_Version_Error => "label_title_outdated",
        eErrCode.eErrCode_Config => "label_all_save_unknown",
        _ => null,
    };

    /// <summary>The code by name and number, under a sentence where a player can meet it.</summary>
    /// <param name="prefix">Stands before the code.</param>
    public static string DescribeRefusal(eErrCode code, string prefix = "")
    {
        // Nothing has failed: a voyage was ended, since an update has taken its way away.
        if (code == eErrCode.eErrCode_Stage_StageTableNotFound) return GetLocalizeText("label_stage_lost");

        var line = prefix + GlobalDefine.ErrCodeToString(code);
        return SentenceKey(code) is { } sentence ? WithSmallPrint(GetLocalizeText(sentence), line) : line;
    }

    /// <summary>A sentence for the player, and under it a paler line for whoever helps them.</summary>
    public static string WithSmallPrint(string sentence, string detail) => $"{sentence}\n<color=#9DB2C6>{detail}</color>";

    private static string? SentenceKey(eErrCode code) => code switch
    {
        eErrCode.eErrCode_Team_NameNotValid => "label_lobby_rename_invalid",
        eErrCode.eErrCode_Unknow => "label_all_refused",
        _ => SaveTroubleKey(code),
    };
}
