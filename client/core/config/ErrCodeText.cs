namespace LanternDrift.Client;

/// <summary>The one member of <see cref="GlobalDefine"/> that needs the protocol, which the records don't know.</summary>
public static class ErrCodeText
{
    extension(GlobalDefine)
    {
        /// <summary>Name and number, as in "Success(0)".</summary>
        public static string ErrCodeToString(eErrCode code) => $"{code.DisplayName()}({(int)code})";
    }
}
