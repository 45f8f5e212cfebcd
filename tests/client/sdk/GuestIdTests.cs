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
        Assert.DoesNotContain(id, File.ReadAllText(Preferences.FilePath));

        File.Delete(Preferences.FilePath);
        _run.Restart();
        Assert.Equal(id, _run.Identify().Account.RequestUserId());
    }

    [Fact]
    public void A_failed_first_request_says_why_and_can_be_repeated()
    {
        _run.ExpectRefusedRequest();
        _run.Server.Faults.AccountServiceDown = true;
        _run.Identify();
        Assert.False(SDKManager.IsInit);
        Assert.Equal("110102-4000", SDKManager.AccountFailure?.GetReadableUniqueCode());
        Assert.False(_run.Logged("Game_Start"));

        _run.Server.Faults.AccountServiceDown = false;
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
        _run.Clock.Advance(TimeSpan.FromDays(400));
        _run.ExpectRefusedRequest();
        _run.Server.Faults.AccountServiceDown = true;

        Assert.Equal(id, _run.Identify().Account.RequestUserId());
        Assert.True(SDKManager.IsInit);
        Assert.Null(SDKManager.AccountFailure);
    }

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
}
