namespace LanternDrift.Client;

// What the player reads when the server has said no.
public static partial class UITools
{
    public const string SaveTroubleKey = "label_all_save_trouble";

    /// <summary>The code by name and number. Trouble with the save, which a player can mend, gets words above it.</summary>
    /// <param name="prefix">Stands before the code.</param>
    public static string DescribeRefusal(eErrCode code, string prefix = "")
    {
        var line = prefix + GlobalDefine.ErrCodeToString(code);
        return code == eErrCode.eErrCode_ObjOptAndSave ? WithSmallPrint(GetLocalizeText(SaveTroubleKey), line) : line;
    }

    /// <summary>A sentence for the player, and under it a paler line for whoever helps them.</summary>
    public static string WithSmallPrint(string sentence, string detail) => $"{sentence}\n<color=#9DB2C6>{detail}</color>";
}
