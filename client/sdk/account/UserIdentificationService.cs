using System.Text.Json;
using System.Text.Json.Nodes;

namespace LanternDrift.Client.Sdk;

/// <summary>After an error the id is empty and the time 0.</summary>
public delegate void RequestUserIdentificationDelegate(TSLError error, string userId, long expireTime);

public sealed class UserIdentificationService(string packageName, string secretKey, string? udid, string domain)
    : SimpleServiceClient(packageName, secretKey, udid, domain)
{
    private readonly string _secretKey = secretKey;
    private readonly DefaultRequestHeaders _headers = new(udid);

    public void Get(RequestUserIdentificationDelegate loginDelegate) =>
        Get("login/guest", null, _headers, new RequestUserIdentificationFinishedListener(loginDelegate, _secretKey));

    protected override string BaseURL(string domain) => new UserIdentificationServiceURLMatcher(domain).URLWithURI("/client/");

    protected override string APIVersion() => "2.0";

    private sealed class RequestUserIdentificationFinishedListener(RequestUserIdentificationDelegate deliver, string secretKey)
        : ITSLServiceClientResponseListener
    {
        private const int BadReply = BaseErrorCode.REMOTE_DATA_FORMAT_ERROR;

        public void OnSuccess(JsonObject reply)
        {
            var data = reply["data"];
            if (data.TextAt("uid") is not { } uid || data.TextAt("sign") is not { } sign
                || !long.TryParse(data.TextAt("time"), out var time))
            {
                UniformLogger.Exception(TAG, "", new JsonException("The guest reply lacks its uid, time or sign."));
                OnFail(BadReply);
            }
            else if (!VerifyResponse(uid, time, sign))
            {
                Refuse(TSLError.Instantiated(ModuleErrors.Account.GET_ERROR_FOR_SIGN, TSLSituationCodes.ACCIDENT, BadReply));
            }
            else if (uid is "" or "0")
            {
                OnFail(BaseErrorCode.REMOTE_DATA_EMPTY_ERROR);
            }
            else
            {
                deliver(TSLError.NoneError(), uid, time);
            }
        }

        public void OnBusinessError(int code, JsonObject reply) => Refuse(ModuleErrors.Account.ForBusinessError(code));

        public void OnFail(int code) => Refuse(ModuleErrors.Account.ForFailure(code));

        private void Refuse(TSLError error) => deliver(error, "", 0);

        private bool VerifyResponse(string uid, long time, string sign)
        {
            var isValid = sign == MD5Helper.GetMd5String($"{uid}{time}{secretKey}");
            UniformLogger.Info(TAG, $"localSign:{(isValid ? "valid" : "refused")}");
            return isValid;
        }
    }
}
