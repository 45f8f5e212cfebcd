/*
 * Checks the helpers beneath the SDKs one by one: language codes, version names, key mixing,
 * ciphers, calendar days, JSON arrays and configured addresses. The tests share no state. Those
 * whose helper reads settings, the clock or the log create a BridgeRun before anything else, and
 * the others call the helper directly.
 */
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class SdkFoundationTests
{
    /// <summary>
    /// Numbers outside the table, here 42 and -1, fall back to "en".
    /// </summary>
    [Theory]
    [InlineData(0, "af")]
    [InlineData(6, "zh-CN")]
    [InlineData(10, "en")]
    [InlineData(19, "IS")]
    [InlineData(29, "ro")]
    [InlineData(34, "es-ES")]
    [InlineData(41, "zh-TW")]
    [InlineData(42, "en")]
    [InlineData(-1, "en")]
    public void A_system_language_has_its_region_code(int language, string code) =>
        Assert.Equal(code, new TSLLanguageProvider(language).GetLanguageRegionCode());

    /// <summary>
    /// Update 0 adds nothing to the general name but is called the original release in the
    /// qualified one. "RC 1" turns into the suffix -rc.1, and the build follows a plus sign.
    /// </summary>
    [Theory]
    [InlineData("", "", "0", "0.4.0", "0.4.0 Original Release")]
    [InlineData("RC 1", "77", "2", "0.4.0-rc.1+77 with SU2", "0.4.0-rc.1+77 with Supplemental Update 2")]
    public void A_version_has_its_names(string preRelease, string build, string update, string general, string qualified)
    {
        var version = new TSLVersion(new Dictionary<string, string?>
        {
            ["major"] = "0", ["minor"] = "4", ["patch"] = "0",
            ["pre_release"] = preRelease, ["build"] = build, ["update"] = update,
        });
        Assert.Equal((general, qualified), (version.GeneralName(), version.QualifiedName()));
    }

    /// <summary>
    /// Masking is an exclusive or, digit by digit: cb65 with ea45 gives 2120.
    /// </summary>
    [Fact]
    public void A_key_is_swapped_shifted_and_masked_and_can_be_restored()
    {
        using var run = new BridgeRun();

        // 01ab becomes 10ba, five digits back cb65, and the mask's 3f9a five back is ea45.
        Assert.Equal("2120", SecretKeyHelper.Mix("01ab"));
        var key = Settings.Get("sdk.mix-secret");
        Assert.Equal(key, SecretKeyHelper.Demix(SecretKeyHelper.Mix(key)));
    }

    [Fact]
    [SuppressMessage("Security", "CA5373", Justification = "It is the derivation under test.")]
    public void Both_ciphers_read_what_their_standard_form_wrote()
    {
        using var run = new BridgeRun();
        Assert.Equal("8mcXBP644lkRrKUl07dCBA==", AESHelper.AESEncrypt("灯 42", "0123456789abcdef"));
        Assert.Equal("灯 42", AESHelper.AESDecrypt("8mcXBP644lkRrKUl07dCBA==", "0123456789abcdef"));
        // Five characters are no valid AES key length, and the key is rejected rather than padded.
        Assert.Throws<CryptographicException>(() => AESHelper.AESEncrypt("text", "short"));

        // The password form is checked against a ciphertext made here with the platform's own
        // classes: 32 derived bytes as the key, then CBC with the configured vector. A change of
        // derivation, salt or vector in the helper would break the match.
        using var derived = new PasswordDeriveBytes("word", Convert.FromBase64String(Settings.Get("sdk.cipher-salt")));
        using var aes = Aes.Create();
        aes.Key = derived.GetBytes(32);
        var secret = aes.EncryptCbc("lamp"u8, Convert.FromBase64String(Settings.Get("sdk.cipher-vector")));
        Assert.Equal("lamp"u8.ToArray(), AESHelper.AESDecrypt(secret, "word"));
    }

    /// <summary>
    /// The cases place the run's clock on 2 January 2030. One second before midnight already counts
    /// as the day before, however few hours have passed, and 31 December is two days back: no
    /// longer the morrow, but still a later day.
    /// </summary>
    [Theory]
    [InlineData("2030-01-02T00:00:00Z", false, false)]
    [InlineData("2030-01-01T23:59:59Z", true, true)]
    [InlineData("2030-01-01T00:00:00Z", true, true)]
    [InlineData("2029-12-31T23:59:59Z", false, true)]
    public void Days_are_counted_on_the_calendar_also_over_the_new_year(string past, bool isMorrow, bool isLaterDay)
    {
        using var run = new BridgeRun();
        var stamp = DateTimeOffset.Parse(past).ToUnixTimeSeconds();
        Assert.Equal((isMorrow, isLaterDay), (DateTimeHelper.IsMorrow(stamp), DateTimeHelper.DoesExceedOneNaturalDay(stamp)));
    }

    [Fact]
    public void A_bad_element_leaves_the_rest_of_an_array_unfilled()
    {
        using var run = new BridgeRun();
        run.ExpectError("no Int32");
        // The string "2" is converted, "x y" is not, and the filling stops there, so the 4 is lost
        // and both last places stay 0. An empty array gives null. The short text loses blanks even
        // inside strings, which turns "x y" into "xy".
        var data = JsonNode.Parse("""{"bad": [1, "2", "x y", 4], "empty": []}""")!.AsObject();

        Assert.Equal([1, 2, 0, 0], JObjectExtend.GetIntArray(data, "bad")!);
        Assert.Null(JObjectExtend.GetStringArray(data, "empty"));
        Assert.Equal("""{"bad":[1,"2","xy",4],"empty":[]}""", JObjectExtend.ToSimpleString(data));
    }

    /// <summary>
    /// A chosen address wins and loses its closing slash, an empty one counts as not chosen, and an
    /// entry that is no string is passed over for the default.
    /// </summary>
    [Theory]
    [InlineData("""{"survey.identification": "https://listed"}""", "http://chosen/", "http://chosen")]
    [InlineData("""{"survey.identification": "https://listed"}""", "", "https://listed")]
    [InlineData("""{"survey.identification": {}}""", "", "https://survey.publisher.invalid")]
    public void An_address_comes_from_the_setting_then_the_file_of_domains_then_the_default(
        string file, string chosen, string used)
    {
        using var content = TempFolder.WithContent((DomainsConfiguration.PATH, file));
        using var run = new BridgeRun(content);
        Settings.Set("survey.address", chosen);
        Assert.Equal($"{used}/tessel/answer/index.html", TSLConfigurationManager.SharedInstance().GetSurveyUrl());
    }
}
