using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace LanternDrift.Tests;

[SuppressMessage("Security", "CA5350", Justification = "The SDK's gateway speaks HMAC-SHA1.")]
[SuppressMessage("Security", "CA5351", Justification = "The SDK's services speak MD5.")]
public sealed class AccountServiceTests : IDisposable
{
    private const string SurveyEvent =
        """{"source_type":"Tessel_SDK","account":"7","project":"game.drift","key":"a b/ü","name":"open","detail":"open"}""";

    private readonly TestServer _server = new();
    private readonly HttpClient _http = new(new SocketsHttpHandler { UseProxy = false });

    public void Dispose()
    {
        _http.Dispose();
        _server.Dispose();
    }

    [Fact]
    public async Task A_device_always_gets_the_same_signed_id_and_another_device_another()
    {
        async Task<string> IdOf(string device)
        {
            var reply = JsonNode.Parse(await (await _http.SendAsync(Guest(device))).Content.ReadAsStringAsync())!;
            var id = (string)reply["data"]!["uid"]!;
            var time = (long)reply["data"]!["time"]!;
            Assert.Equal((0, Md5($"{id}{time}app-secret")), ((int)reply["error"]!["code"]!, (string)reply["data"]!["sign"]!));
            return id;
        }

        var id = await IdOf("one");
        Assert.NotEqual(0UL, ulong.Parse(id));
        Assert.Equal(id, await IdOf("one"));
        Assert.NotEqual(id, await IdOf("two"));
    }

    [Theory]
    [InlineData("X-Sign", "0123456789abcdef0123456789abcdef")]
    [InlineData("X-NonceStr", "1001")]
    [InlineData("X-UDID", "another")]
    [InlineData("X-Ver", "1.0")]
    [InlineData("Authorization", null)]
    public async Task A_guest_request_with_a_changed_header_is_refused(string header, string? value)
    {
        var request = Guest("one");
        request.Headers.Remove(header);
        if (value is not null) request.Headers.TryAddWithoutValidation(header, value);
        Assert.Equal(HttpStatusCode.Unauthorized, await StatusOf(request));
    }

    [Theory]
    [InlineData("gateway-name", "another-key")]
    [InlineData("another-name", "gateway-key")]
    public async Task Another_gateway_credential_is_refused(string name, string key) =>
        Assert.Equal(HttpStatusCode.Unauthorized, await StatusOf(Guest("one", name, key)));

    [Fact]
    public async Task A_survey_event_is_taken_only_as_it_was_signed()
    {
        var otherEvent = SurveyEvent.Replace("open", "quit");
        Assert.Equal(HttpStatusCode.OK, await StatusOf(Survey(SurveyEvent)));
        Assert.Equal(HttpStatusCode.Unauthorized, await StatusOf(Survey(otherEvent)));
        Assert.Equal(HttpStatusCode.Unauthorized, await StatusOf(Survey(SurveyEvent + " ", digestOf: SurveyEvent)));
        Assert.Equal(HttpStatusCode.BadRequest, await StatusOf(Survey("[1]")));
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, await StatusOf(Survey(new string(' ', 17_000))));
        Assert.DoesNotContain(_server.Lines, line => line.Contains("a b/ü") || line.Contains("my device"));
    }

    [Fact]
    public async Task The_service_can_be_down_for_a_while()
    {
        _server.Faults.AccountServiceDown = true;
        Assert.Equal(HttpStatusCode.ServiceUnavailable, await StatusOf(Guest("one")));
        _server.Faults.AccountServiceDown = false;
        Assert.Equal(HttpStatusCode.OK, await StatusOf(Guest("one")));
    }

    [Theory]
    [InlineData("", 400)]
    [InlineData("GET /privacy_policy HTTP/1.1\r\nHost: a", 400)]
    [InlineData("\0\u0001\u0002\r\n\r\n", 400)]
    [InlineData("GET http://elsewhere/privacy_policy HTTP/1.1\r\n\r\n", 400)]
    [InlineData("GET /privacy_policy HTTP/1.1\r\nHost: a\r\n folded\r\n\r\n", 400)]
    [InlineData("POST /privacy_policy HTTP/1.1\r\nContent-Length: 1\r\nContent-Length: 2\r\n\r\n12", 400)]
    [InlineData("POST /privacy_policy HTTP/1.1\r\nContent-Length: -1\r\n\r\n", 400)]
    [InlineData("POST /privacy_policy HTTP/1.1\r\nContent-Length: 9999999999\r\n\r\n", 413)]
    [InlineData("POST /privacy_policy HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n0\r\n\r\n", 411)]
    [InlineData("GET /../privacy_policy HTTP/1.1\r\n\r\n", 404)]
    [InlineData("GET /privacy_policy?from=game HTTP/1.1\r\nHost: a\r\n\r\n", 200)]
    public async Task What_is_no_plain_request_is_refused(string request, int status) =>
        Assert.StartsWith($"HTTP/1.1 {status} ", await AnswerTo(request));

    [Fact]
    public async Task Neither_endless_headers_nor_silent_callers_keep_the_game_from_its_answer()
    {
        Assert.StartsWith("HTTP/1.1 431 ", await AnswerTo("GET / HTTP/1.1\r\n" + new string('a', 100_000)));

        var silent = Enumerable.Range(0, 200).Select(_ => Call()).ToList();
        Assert.Equal(HttpStatusCode.OK, await StatusOf(Guest("one")));
        silent.ForEach(caller => caller.Dispose());
    }

    [Fact]
    public async Task A_slow_call_outlasts_many_quick_ones()
    {
        using var slow = Call();
        var stream = slow.GetStream();
        await stream.WriteAsync("GET /privacy_policy HTTP/1.1\r\n"u8.ToArray());
        for (var i = 0; i < 100; i++)
            await AnswerTo("GET /privacy_policy HTTP/1.1\r\n\r\n");

        await stream.WriteAsync("\r\n"u8.ToArray());
        Assert.StartsWith("HTTP/1.1 200 ", await new StreamReader(stream).ReadToEndAsync());
    }

    private static string Md5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    private static void AddHeaders(HttpRequestMessage request, params (string Name, string Value)[] headers)
    {
        foreach (var (name, value) in headers)
            request.Headers.TryAddWithoutValidation(name, value);
    }

    private static string Authorization(string name, string key, string headers, string text) =>
        $"hmac username=\"{name}\", algorithm=\"hmac-sha1\", headers=\"{headers}\", signature=\""
        + Convert.ToBase64String(HMACSHA1.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(text))) + "\"";

    private TcpClient Call() => new("127.0.0.1", new Uri(_server.Server.HttpAddress).Port);

    private async Task<string> AnswerTo(string request)
    {
        using var caller = Call();
        var stream = caller.GetStream();
        await stream.WriteAsync(Encoding.Latin1.GetBytes(request));
        caller.Client.Shutdown(SocketShutdown.Send);
        return await new StreamReader(stream).ReadToEndAsync();
    }

    private async Task<HttpStatusCode> StatusOf(HttpRequestMessage request) => (await _http.SendAsync(request)).StatusCode;

    private HttpRequestMessage Guest(string device, string name = "gateway-name", string key = "gateway-key")
    {
        var request = new HttpRequestMessage(HttpMethod.Get, _server.Server.HttpAddress + "/client/login/guest");
        AddHeaders(request, ("X-NonceStr", "1000"), ("X-Package", "game.drift"), ("X-UDID", device), ("X-Ver", "2.0"),
            ("X-Sign", Md5($"Resource=login/guest&X-NonceStr=1000&X-Package=game.drift&X-UDID={device}app-secret")),
            ("Authorization", Authorization(name, key, "X-Package X-UDID request-line",
                $"X-Package: game.drift\nX-UDID: {device}\nGET /client/login/guest HTTP/1.1")));
        return request;
    }

    /// <summary>The service's signature is always that of <see cref="SurveyEvent"/>.</summary>
    private HttpRequestMessage Survey(string body, string? digestOf = null)
    {
        const string path = "/tessel/event/questionnaire/create";
        var digest = "SHA-256=" + Convert.ToBase64String(SHA256.HashData(Encoding.UTF8.GetBytes(digestOf ?? body)));
        var request = new HttpRequestMessage(HttpMethod.Post, _server.Server.HttpAddress + path);
        request.Content = new StringContent(body);
        AddHeaders(request, ("X-NonceStr", "1000"), ("X-Package", "game.drift"), ("X-UDID", "my device"), ("X-Ver", "1.0"),
            ("Digest", digest),
            ("X-Sign", Md5("Resource=%2Ftessel%2Fevent%2Fquestionnaire%2Fcreate&X-NonceStr=1000&X-Package=game.drift"
                + "&X-UDID=my%20device&account=7&detail=open&key=a%20b%2F%C3%BC&name=open&project=game.drift"
                + "&source_type=Tessel_SDKapp-secret")),
            ("Authorization", Authorization("gateway-name", "gateway-key", "X-Package X-UDID Digest request-line",
                $"X-Package: game.drift\nX-UDID: my device\nDigest: {digest}\nPOST {path} HTTP/1.1")));
        return request;
    }
}
