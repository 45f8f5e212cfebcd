using System.Text.Json.Nodes;

namespace LanternDrift.Client.Sdk;

public sealed class TSLSurveyService : SimpleServiceClient
{
    private readonly DefaultRequestHeaders _headers;

    public TSLSurveyService(string packageName, string secretKey, string? udid, string domain)
        : base(packageName, secretKey, udid, domain)
    {
        _headers = new DefaultRequestHeaders(udid);
        UniformLogger.Info(TAG, $"packageName:{packageName} domain:{domain}");
    }

    public delegate void PostAppEventDelegate(TSLError error);

    public void PostAppEvent(TextMap parameters, PostAppEventDelegate postAppEventDelegate) => Post(
        "/tessel/event/questionnaire/create",
        new HTTPPostRequestBody(parameters) { ContentType = HTTPRequestBody.JsonType },
        _headers,
        new PostAppEventDelegateFinishedListener(postAppEventDelegate));

    protected override string BaseURL(string domain) => domain;

    protected override string APIVersion() => "1.0";

    private sealed class PostAppEventDelegateFinishedListener(PostAppEventDelegate deliver) : ITSLServiceClientResponseListener
    {
        public void OnSuccess(JsonObject reply) => deliver(TSLError.NoneError());

        public void OnBusinessError(int code, JsonObject reply) => deliver(ModuleErrors.Survey.ForBusinessError(code));

        public void OnFail(int code) => deliver(ModuleErrors.Survey.ForFailure(code));
    }
}
