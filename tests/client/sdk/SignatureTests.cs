/*
 * Pins the exact lines that a guest login and a survey event put on the wire, with one scripted
 * service answering for both addresses. The device id, secret and gateway settings are fixed
 * before the first request, because the expected signatures hold for these values alone.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

/// <summary>The signatures were worked out with another tool, so that no error shared with the local server can hide.</summary>
public sealed class SignatureTests
{
    [Fact]
    public void Both_services_get_their_requests_signed_as_they_expect()
    {
        // Both replies come with status 200, yet the survey is expected to log a failure: the
        // error in the body decides, not the status.
        const string refusal = """{"error":{"code":1}}""";
        using var run = new SdkRun();
        using var service = new ScriptedService((200, refusal), (200, refusal));
        Folders.WriteWhole(DeviceIdCreateHelper.FilePath, StringHelper.Bytes("00000000-0000-4000-8000-000000000001"));
        Settings.Set("account.address", service.Address);
        Settings.Set("survey.address", service.Address);
        Settings.Set("sdk.app-secret", "secret");
        Settings.Set("sdk.gateway-name", "name");
        Settings.Set("sdk.gateway-key", "key");

        run.Identify();
        AssertSent(service, "GET /client/login/guest HTTP/1.1", "X-NonceStr: 1893585600", "X-Ver: 2.0",
            "X-Sign: 03a48bbbccd982e905bd31538cb4981d", Authorization("X-Package X-UDID", "SXU+6p+f0QsBRR+61ovnMTjN7Is="));

        new TSLSurvey(new TSLSurveyConfiguration("42", "a b")).Show("k", false, 10, null);
        // The log line shows that the survey's request has been answered, so it is the last one
        // recorded by now.
        run.StepUntil(() => run.Logged("TSLSurvey send failed"));
        AssertSent(service, "POST /tessel/event/questionnaire/create HTTP/1.1", "X-NonceStr: 1893585600", "X-Ver: 1.0",
            "X-Sign: d3e6a0a7e06131c195fe0db50b5c13f7", Authorization("X-Package X-UDID Digest", "2SVvv0+H3vszkOtyjz3N7YpjUoI="),
            "Digest: SHA-256=U1U+sbDvRflJf3m01VTiuU8yuCnM44Taedf+Fd6WppI=",
            """{"source_type":"Tessel_SDK","account":"42","project":"a b","key":"k","name":"start","detail":"start"}""");
    }

    private static string Authorization(string headers, string signature) =>
        "Authorization: hmac username=\"name\", algorithm=\"hmac-sha1\", "
        + $"headers=\"{headers} request-line\", signature=\"{signature}\"";

    /// <summary>
    /// Looks at the latest request only. Each expected text must equal a whole line of it, since
    /// the search is in a list and not in a string.
    /// </summary>
    private static void AssertSent(ScriptedService service, params string[] lines) =>
        Assert.All(lines, line => Assert.Contains(line, service.Requests.Last().Split('\n')));
}
