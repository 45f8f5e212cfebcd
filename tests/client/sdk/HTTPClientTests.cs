/*
 * Sends requests through an HTTPClient and checks outcomes, retries, interceptors, headers and
 * signatures. The test class is itself the callback: it turns each answer or error into a short
 * text in _outcomes, and Send clears that list, steps the run and returns the one text it finds.
 * ScriptedService plays the other side and keeps what it received, while the nested Interceptor
 * counts exceptions and fails on demand.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class HTTPClientTests : IDisposable, HTTPCallback
{
    private readonly BridgeRun _run = new();
    private readonly HTTPClient _client;
    private readonly List<string> _outcomes = [];

    public HTTPClientTests() => _client = new HTTPClient(_run.Add<TSLBehaviour>());

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// A missing body gets its own words, so that it can't pass for an empty one.
    /// </summary>
    void HTTPCallback.OnResponse(HTTPRequest request, HTTPResponse response) =>
        _outcomes.Add($"{response.Code} {response.Body?.GetString() ?? "without body"}");

    void HTTPCallback.OnConnectionError(HTTPRequest request, HTTPException exception) =>
        _outcomes.Add($"error {exception.Error}");

    /// <summary>
    /// Without a retry the 404 is final, although a 200 is waiting. With one, a success isn't
    /// repeated, a 500 followed by 200 succeeds on the second request, and two 500s end in error
    /// 905 with the third answer unused.
    /// </summary>
    [Theory]
    [InlineData(false, new[] { 200 }, "200 灯")]
    [InlineData(false, new[] { 202 }, "202 without body")]
    [InlineData(false, new[] { 404, 200 }, "error 905", 1)]
    [InlineData(true, new[] { 200, 500 }, "200 灯", 1)]
    [InlineData(true, new[] { 500, 200 }, "200 灯", 2)]
    [InlineData(true, new[] { 500, 500, 200 }, "error 905", 2)]
    public void A_failure_is_tried_once_more_if_the_request_asks_for_it(bool retry, int[] statuses, string outcome, int sent = 1)
    {
        using var service = new ScriptedService([.. statuses.Select(status => (status, "灯"))]);

        // A second attempt on the first one's copy would add this header twice, and fail.
        _client.AddHTTPInterceptor(new Interceptor { OnRequest = copy => copy.Headers.AddHeader("Once", "1") });
        Assert.Equal(outcome, Send(new() { URL = service.Address, Config = new(ShouldRetry: retry) }));
        Assert.Equal(sent, service.Requests.Count);
    }

    /// <summary>
    /// A missing address is 900 and an unsupported method 903. A port where nothing is expected to
    /// listen and a text that is no address both end as 905. The interceptor hears of each exactly
    /// once.
    /// </summary>
    [Theory]
    [InlineData(null, "GET", "error 900")]
    [InlineData("http://127.0.0.1:1", "DELETE", "error 903")]
    [InlineData("http://127.0.0.1:1", "GET", "error 905")]
    [InlineData("no address", "POST", "error 905")]
    public void A_request_that_gets_nowhere_ends_with_its_code(string? url, string method, string outcome)
    {
        var interceptor = new Interceptor();
        _client.AddHTTPInterceptor(interceptor);
        Assert.Equal(outcome, Send(new() { URL = url, Method = method }));
        Assert.Equal(1, interceptor.Exceptions);
    }

    [Fact]
    public void A_failing_interceptor_is_the_failure_of_its_request()
    {
        // There is a single answer, and it serves the second request. Had the first one reached
        // the service in spite of its broken interceptor, the second would end in 905 and not in
        // 902.
        using var service = new ScriptedService((200, ""));
        _run.ExpectError("broken");
        var interceptor = new Interceptor { OnRequest = _ => throw new InvalidOperationException("broken") };
        _client.AddHTTPInterceptor(interceptor);
        Assert.Equal("error 904", Send(new() { URL = service.Address, Config = new(ShouldRetry: true) }));

        interceptor.OnRequest = null;
        interceptor.FailsOnResponse = true;
        Assert.Equal("error 902", Send(new() { URL = service.Address }));
    }

    /// <summary>
    /// The field z stays ahead of a, as inserted. The null field is left out of a form but written
    /// as null in JSON, and the ü becomes %C3%BC in one and an escape in the other.
    /// </summary>
    [Theory]
    [InlineData(HTTPRequestBody.FormType, "z=a%20b%2F%C3%BC&a=~")]
    [InlineData(HTTPRequestBody.JsonType, """{"z":"a b/\u00FC","none":null,"a":"~"}""")]
    public void A_post_carries_its_fields_in_their_order_with_the_merged_headers(string type, string sent)
    {
        using var service = new ScriptedService((200, ""));
        // X-UDID is set here and again by the request's own delegate, whose value wins; X-Other
        // has no rival and is sent as it is.
        _client.SetHeaders(new() { ["X-UDID"] = "default", ["X-Other"] = "1" });
        _client.SetSoTimeout(400);
        _client.SetConnectionTimeout(4999);
        Send(new HTTPRequest.Builder().URL($"{service.Address}/p", new() { ["q"] = "1 2" }).Method(HTTPRequest.POST)
            .Body(new HTTPPostRequestBody(new() { ["z"] = "a b/ü", ["none"] = null, ["a"] = "~" }) { ContentType = type })
            .HeadersDelegate(new DefaultRequestHeaders("device")).Build());

        HashSet<string> expected =
            ["POST /p?q=1%202 HTTP/1.1", "X-UDID: device", "X-Other: 1", "Charset: UTF-8", $"Content-Type: {type}", sent];
        // A superset is enough because the platform may add headers of its own. The request is
        // split at the line feeds that ScriptedService puts between its parts.
        Assert.Superset(expected, service.Requests.Single().Split('\n').ToHashSet());
        Assert.True(_run.Logged("webRequest.timeout:7"));
    }

    [Fact]
    public void Keys_are_sorted_by_code_unit_and_a_prefix_keeps_its_place()
    {
        // Capitals come before small letters by code unit. Between "ab" and "a" no differing
        // character decides, so they stay in the order of insertion.
        var map = new TextMap { ["ab"] = "", ["X-UDID"] = "", ["a"] = "", ["Resource"] = "" };
        Assert.Equal(["Resource", "X-UDID", "ab", "a"], HTTPParamsSignHelper.Sort(map).Keys);
    }

    /// <summary>
    /// Version 1.0 escapes the resource path and the device id, and 2.0 signs them plain. The query
    /// keeps its %20 in both and isn't escaped a second time.
    /// </summary>
    [Theory]
    [InlineData("1.0", "Resource=a%2Fb&X-NonceStr=1893585600&X-Package=p&X-UDID=d%20d&f=1&q=1%202")]
    [InlineData("2.0", "Resource=a/b&X-NonceStr=1893585600&X-Package=p&X-UDID=d d&f=1&q=1%202")]
    public void The_service_signature_covers_query_and_form_as_they_are_sent(string version, string signed)
    {
        var builder = new SignHeadersBuilder("p", "d d", new ServiceDefaultCommonHeadsBuilder("p", "secret", version, "d d"));
        var form = new HTTPPostRequestBody(new() { ["f"] = "1" });
        var headers = builder.Build(new() { URL = "http://host/api/a/b?q=1%202", Body = form }, default);
        Assert.Equal(MD5Helper.GetMd5String(signed + "secret"), headers["X-Sign"]);
    }

    /// <summary>
    /// Clearing first lets a test send several requests. Single fails when no callback came within
    /// the steps and also when two did.
    /// </summary>
    private string Send(HTTPRequest request)
    {
        _outcomes.Clear();
        _client.Request(request).Execute(this);
        _run.Step(20);
        return Assert.Single(_outcomes);
    }

    private sealed class Interceptor : HTTPInterceptor
    {
        public Action<HTTPRequest>? OnRequest { get; set; }

        public bool FailsOnResponse { get; set; }

        public int Exceptions { get; private set; }

        /// <summary>
        /// Without an action the request passes untouched; an action that throws plays the broken
        /// interceptor.
        /// </summary>
        public void InterceptRequest(HTTPRequest request) => OnRequest?.Invoke(request);

        public void InterceptException(HTTPRequest request, HTTPException exception) => Exceptions++;

        public void InterceptResponse(HTTPRequest request, HTTPResponse response)
        {
            if (FailsOnResponse) throw new InvalidOperationException();
        }
    }
}
