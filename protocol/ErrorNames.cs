/*
 * Turns an error code into readable text by dropping the prefix and underscores from its enum name
 * and recasing each letter by the character before it.
 */
using System.Text;

namespace Msg;

public static class ErrorNames
{
    private const string Prefix = "eErrCode_";

    /// <summary>The name that hints and logs show: "BaseIdInvalid" for eErrCode_BaseID_Invalid, digits if it has none.</summary>
    public static string DisplayName(this eErrCode code)
    {
        if (Enum.GetName(code) is not { } name) return code.ToString("D");

        var shown = new StringBuilder(name.Length);
        for (var i = Prefix.Length; i < name.Length; i++)
        {
            if (name[i] == '_') continue;
            // Read from the enum name, not the output, so the first letter follows the prefix's
            // underscore and is raised, while the D in "ID" follows a capital and is lowered.
            var before = name[i - 1];
            if (char.IsAsciiLetterLower(before)) shown.Append(name[i]);
            else if (char.IsAsciiLetterUpper(before)) shown.Append(char.ToLowerInvariant(name[i]));
            else shown.Append(char.ToUpperInvariant(name[i]));
        }

        return shown.ToString();
    }
}
