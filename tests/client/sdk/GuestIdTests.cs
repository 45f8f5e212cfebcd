/*
 * Follows the guest id from the signed request to the account service through its check, its cache
 * and its failure codes. Identify sends the request and returns once there is an id or a failure,
 * so settings, server faults and expected errors must be in place before it. Restart plays a new
 * start of the game on the same device against the same server, which shows what the device id
 * file, its copy and the preferences each preserve.
 */
using System.Text.RegularExpressions;
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class GuestIdTests : IDisposable
{
    private readonly SdkRun _run = new();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_device_keeps_its_guest_id_even_when_the_preferences_are_lost()
    {
        Assert.False(SDKManager.IsInit);
        var id = _run.Identify().Account.RequestUserId();
        Assert.True(SDKManager.IsInit);
        Assert.Matches(@"^\d{12}$", id);
        // The cached id must not be readable in the preferences file.
        Assert.DoesNotContain(id, File.ReadAllText(Preferences.FilePath));

        // With the preferences goes the cached id, so the second start has to get the same one
        // from the server by its device id.
        File.Delete(Preferences.FilePath);
        _run.Restart();
        Assert.Equal(id, _run.Identify().Account.RequestUserId());
    }

    [Theory]
    [InlineData(null), InlineData("")]
    public void A_device_id_that_is_lost_or_empty_comes_back_from_its_copy(string? left)
    {
        var id = _run.Identify().Account.RequestUserId();
        // Null stands for a deleted file and the empty string for one that exists without content;
        // both count as lost.
        if (left is null) File.Delete(DeviceIdCreateHelper.FilePath);
        else File.WriteAllText(DeviceIdCreateHelper.FilePath, left);

        _run.Restart();
        Assert.Equal(id, _run.Identify().Account.RequestUserId());
    }

    [Fact]
    public void A_key_setting_that_is_too_short_costs_the_cache_and_not_the_login()
    {
        // The exception ends up in the log, while the id from the reply is still handed out.
        _run.ExpectError("IndexOutOfRange");
        Settings.Set("sdk.mix-parts", "3f");
        Assert.Matches(@"^\d{12}$", _run.Identify().Account.RequestUserId());
    }

    [Fact]
    public void The_device_id_follows_a_redirect_on_the_same_host_and_none_to_another()
    {
        // The stranger comes first because its address is the target of the second redirect. The
        // service sees two requests, the first one and the one to /moved, and the stranger must
        // see none.
        using var stranger = new ScriptedService((200, "{}"));
        using var service = new ScriptedService((302, "/moved"), (302, stranger.Address));
        _run.ExpectRefusedRequest();
        Settings.Set("account.address", service.Address);
        _run.Identify();

        Assert.NotNull(SDKManager.AccountFailure);
        Assert.Equal((2, 0), (service.Requests.Count, stranger.Requests.Count));
    }

    [Fact]
    public void An_account_service_on_another_machine_is_not_asked_over_plain_HTTP()
    {
        _run.ExpectRefusedRequest();
        // Names under .invalid don't resolve, so a failure alone would prove little; the logged
        // sentence tells a refusal from a failed lookup.
        Settings.Set("account.address", "http://account.publisher.invalid");
        _run.Identify();
        Assert.True(_run.Logged("Requests go over HTTPS"));
    }

    [Fact]
    public void A_failed_first_request_says_why_and_can_be_repeated()
    {
        _run.ExpectRefusedRequest();
        _run.Server.Faults.AccountServiceDown = true;
        _run.Identify();
        Assert.False(SDKManager.IsInit);
        Assert.Equal("110102-4000", SDKManager.AccountFailure?.GetReadableUniqueCode());
        // Game_Start waits for the id and must not go out after a failure.
        Assert.False(_run.Logged("Game_Start"));

        _run.Server.Faults.AccountServiceDown = false;
        // The second call comes while the first is under way and must not lead to a second
        // Game_Start. The failure is cleared at once, before any step, and the ten steps at the
        // end leave time for a duplicate to show.
        SDKManager.RetryAccount();
        SDKManager.RetryAccount();
        Assert.Null(SDKManager.AccountFailure);
        _run.StepUntil(() => SDKManager.IsInit);
        _run.Step(10);
        Assert.Single(_run.Lines(SdkRun.Analytics + "Game_Start memory="));
    }

    [Fact]
    public void The_cached_id_serves_when_the_service_is_down_however_old_it_is()
    {
        var id = _run.Identify().Account.RequestUserId();
        _run.Restart();
        // The cached id has no expiry: after 400 days it still serves and no failure is reported.
        _run.Clock.Advance(TimeSpan.FromDays(400));
        _run.ExpectRefusedRequest();
        _run.Server.Faults.AccountServiceDown = true;

        Assert.Equal(id, _run.Identify().Account.RequestUserId());
        Assert.True(SDKManager.IsInit);
        Assert.Null(SDKManager.AccountFailure);
    }

    /// <summary>
    /// The server took its keys when the run was made, so a setting changed afterwards alters the
    /// client's signature and not what the server compares it with.
    /// </summary>
    [Theory]
    [InlineData("sdk.app-secret")]
    [InlineData("sdk.gateway-key")]
    [InlineData("sdk.gateway-name")]
    public void The_service_refuses_a_request_signed_with_another_key(string setting)
    {
        _run.ExpectRefusedRequest();
        Settings.Set(setting, "another");
        Assert.Equal("", _run.Identify().Account.RequestUserId());
        Assert.True(_run.Logged("HTTP 401"));
    }

    /// <summary>
    /// The first reply shows that the id may be a number and the time a string. After it come a
    /// signature in capitals, one made for another time, and a zero id that fails although it is
    /// signed correctly. Then follow missing or wrongly typed fields, an error code of the service,
    /// text that doesn't parse as an object, with a repeated name among the cases, and statuses
    /// other than 200.
    /// </summary>
    [Theory]
    [InlineData(200, """{"error":{"code":0},"data":{"uid":987654321,"time":"5","sign":"<sign>"}}""", null, null)]
    [InlineData(200, """{"error":{"code":0},"data":{"uid":"987654321","time":5,"sign":"<SIGN>"}}""", "110105-5001", null)]
    [InlineData(200, """{"error":{"code":0},"data":{"uid":"987654321","time":6,"sign":"<sign>"}}""", "110105-5001", null)]
    [InlineData(200, """{"error":{"code":0},"data":{"uid":"0","time":5,"sign":"<sign0>"}}""", "110103-5000", null)]
    [InlineData(200, """{"error":{"code":0},"data":{"uid":["987654321"],"time":5,"sign":""}}""", "110103-5001", "lacks")]
    [InlineData(200, """{"error":{"code":0},"data":{"uid":"\ud800","time":5,"sign":""}}""", "110103-5001", "lacks")]
    [InlineData(200, """{"error":{"code":0},"data":7}""", "110103-5001", "lacks")]
    [InlineData(200, """{"error":{"code":110}}""", "110104-110", null)]
    [InlineData(200, """{"error":{"code":0},"error":{"code":0}}""", "110103-5001", "no JSON object")]
    [InlineData(200, """{"error":{"code":0},"\ud800":1}""", "110103-5001", "no JSON object")]
    [InlineData(200, "no 987654321", "110103-5001", "no JSON object")]
    [InlineData(200, "", "110103-5001", "no JSON object")]
    [InlineData(201, """{"error":{"code":0}}""", "110103-5001", "no JSON object")]
    [InlineData(304, "", "110101-304", null)]
    public void Only_a_well_signed_reply_gives_an_id(int status, string body, string? failure, string? loggedError)
    {
        // The signature is the MD5 of id, time and secret written together: 987654321 and 5 become
        // 9876543215 before the key.
        var sign = MD5Helper.GetMd5String($"9876543215{SDKConfig.TSLSDKSecretKey}");
        body = body.Replace("<sign>", sign).Replace("<SIGN>", sign.ToUpperInvariant())
            .Replace("<sign0>", MD5Helper.GetMd5String($"05{SDKConfig.TSLSDKSecretKey}"));
        using var service = new ScriptedService((status, body));
        Settings.Set("account.address", service.Address);
        if (loggedError is not null) _run.ExpectError(loggedError);

        Assert.Equal(failure is null ? "987654321" : "", _run.Identify().Account.RequestUserId());
        Assert.Equal(failure, SDKManager.AccountFailure?.GetReadableUniqueCode());
        // The cache is written for an accepted id alone; a rejected reply must leave no entry.
        Assert.Equal(failure is null, Preferences.Has("tessel.account.userid"));
        // Holds for refused replies too, such as the body that is no JSON but contains the id.
        Assert.False(_run.Logged("987654321") || _run.Logged(sign));
    }

    [Fact]
    public void A_damaged_cache_is_no_id()
    {
        // With the service down the cache is the last resort. Its text can't be decoded, so the id
        // stays empty and the failure stands.
        _run.ExpectRefusedRequest();
        _run.ExpectError("Base-64");
        _run.Server.Faults.AccountServiceDown = true;
        Preferences.Set("tessel.account.userid", "not base64!");

        Assert.Equal("", _run.Identify().Account.RequestUserId());
        Assert.NotNull(SDKManager.AccountFailure);
    }

    [Fact]
    public void A_device_id_that_cannot_be_kept_is_a_failure_and_not_a_new_player_at_every_start()
    {
        _run.ExpectError("device-id");
        // A folder in the place of the file makes it impossible to read or write the device id
        // there.
        Directory.CreateDirectory(DeviceIdCreateHelper.FilePath);
        _run.Identify();
        Assert.Equal("110101-7000", SDKManager.AccountFailure?.GetReadableUniqueCode());
    }

    [Fact]
    public void The_log_gives_away_neither_the_account_nor_the_device_nor_a_key()
    {
        var id = _run.Identify().Account.RequestUserId();
        _run.Account.RequestAppSurvey();
        // Waits for the survey request as well, so that its log lines are among those searched
        // below.
        _run.StepUntil(() => _run.Logged("TSLSurvey send success"));

        Assert.True(_run.Logged($"RequestUserID OK[...{id[^4..]}]"));
        // The log may show the last four digits of the id, so the search is for the last eight.
        string[] secrets =
        [
            id[^8..], UDIDManager.SharedInstance().GetUDID()!, SDKConfig.TSLSDKSecretKey, SDKConfig.GatewayKey,
            SDKConfig.AppSurveyKey, SDKConfig.AppsFlyerDevKey, "signature=",
        ];
        Assert.All(secrets, secret => Assert.False(_run.Logged(secret), secret));
        // Catches any MD5 digest, which is 32 hexadecimal digits, even one the list doesn't name.
        Assert.DoesNotContain(_run.LogLines, line => Regex.IsMatch(line.Text, "[0-9a-f]{32}"));
    }
}
