namespace LanternDrift.Client.Sdk;

/// <summary>How a call of the account SDK ended. The code "0" is a success.</summary>
public sealed class TSLError
{
    public const string NO_EXCEPTION_CODE = "0";

    private readonly string? _code;
    private readonly string _situation;
    private string? _suggestion;
    private TSLError? _underlyingError;

    private TSLError(string? code, string situation)
    {
        _code = code;
        _situation = situation;
    }

    /// <summary>A file here could not be read or written, and no connection will change that.</summary>
    public bool IsOfThisMachine => GetBaseErrorCode() == $"{BaseErrorCode.LOCAL_DATA_INVALID_ERROR}";

    public static TSLError Error(string? code, string? suggestion, string situation, TSLError? underlyingError = null) =>
        new(code, situation) { _suggestion = suggestion, _underlyingError = underlyingError };

    public static TSLError Error(string? code, string situation = "") => new(code, situation);

    public static TSLError NoneError() => Error(NO_EXCEPTION_CODE, "", "");

    public static TSLError Instantiated(string errorCode, string situationCode, int baseErrorCode = -1) =>
        Error(errorCode, situationCode).SetUnderlyingError(Error(baseErrorCode.ToString()));

    public static TSLError Instantiated(string errorCode, string situationCode, string baseErrorCode) =>
        Instantiated(errorCode, situationCode, int.Parse(baseErrorCode));

    public bool IsNone() => _code == NO_EXCEPTION_CODE;

    public bool IsOccurred() => !IsNone();

    public string? GetCode() => _code;

    public string GetSituation() => _situation;

    public string? GetSuggestion() => _suggestion;

    public TSLError SetSuggestion(string? suggestion)
    {
        _suggestion = suggestion;
        return this;
    }

    public TSLError SetUnderlyingError(TSLError? error)
    {
        _underlyingError = error;
        return this;
    }

    public string GetBaseErrorCode() => _underlyingError?._code ?? "";

    public TSLError GetUnderlyingException() => _underlyingError ??= Error(NO_EXCEPTION_CODE);

    /// <summary>For the player to quote, such as "110102-4000".</summary>
    public string GetReadableUniqueCode() => _underlyingError is null ? _code ?? "" : $"{_code}-{_underlyingError._code}";

    public int GetCodeInteger()
    {
        if (int.TryParse(_code, out var number)) return number;

        UniformLogger.Exception("TesselError", "", new FormatException($"The error code \"{_code}\" is no number."));
        return 0;
    }
}

/// <summary>The codes that lie under a module's error.</summary>
public static class BaseErrorCode
{
    public const int UNKNOWN = 1001;
    public const int REMOTE_DATA_EMPTY = 1003;
    public const int REMOTE_DATA_FORMAT = 1004;
    public const int REQUEST_SERVER_PARAMS = 1005;
    public const int INVALID_REQUEST_URL = 3000;
    public const int SYSTEM_NETWORK_ERROR = 4000;
    public const int REMOTE_DATA_EMPTY_ERROR = 5000;
    public const int REMOTE_DATA_FORMAT_ERROR = 5001;
    public const int ILLEGAL_REQUEST_PARAM_ERROR = 5002;
    public const int REMOTE_SERVICE_ERROR = 6000;
    public const int LOCAL_DATA_INVALID_ERROR = 7000;
}

public static class TSLSituationCodes
{
    public const string SHOULD_INSPECT = "10";
    public const string ACCIDENT = "20";
    public const string NETWORK_UNAVAILABLE = "31";
    public const string NETWORK_FAILURE = "32";
}

/// <summary>The five error codes of one module of the SDK.</summary>
public sealed class ModuleErrors(string module)
{
    public static ModuleErrors Account { get; } = new("1101");

    public static ModuleErrors Survey { get; } = new("1201");

    public string GET_ERROR_FOR_UNKNOWN => $"{module}01";
    public string GET_ERROR_FOR_SYSTEM_NETWORK => $"{module}02";
    public string GET_ERROR_FOR_REMOTE_DATA => $"{module}03";
    public string GET_ERROR_FOR_BUSINESS => $"{module}04";
    public string GET_ERROR_FOR_SIGN => $"{module}05";

    public TSLError ForBusinessError(int code) =>
        TSLError.Instantiated(GET_ERROR_FOR_BUSINESS, TSLSituationCodes.SHOULD_INSPECT, code);

    public TSLError ForFailure(int failCode) => TSLError.Instantiated(failCode switch
    {
        BaseErrorCode.INVALID_REQUEST_URL or BaseErrorCode.SYSTEM_NETWORK_ERROR => GET_ERROR_FOR_SYSTEM_NETWORK,
        BaseErrorCode.REMOTE_DATA_EMPTY_ERROR or BaseErrorCode.REMOTE_DATA_FORMAT_ERROR or BaseErrorCode.REMOTE_SERVICE_ERROR =>
            GET_ERROR_FOR_REMOTE_DATA,
        _ => GET_ERROR_FOR_UNKNOWN,
    }, TSLSituationCodes.ACCIDENT, failCode);
}
