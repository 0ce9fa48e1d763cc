/*
 * Drives the account SDK through login, authorization and a later project call, with a
 * HeadlessGame supplying the frames. Each test gets its SDK from NewSdk and passes its calls over
 * the game's link, where Trouble may answer in place of the server. Link answers arrive in a later
 * frame, so a test starts a call, runs the game and only then reads the result. The SDK and the
 * tests use the same Factory from the game's scope, which is why its cache can be examined from
 * outside.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Tests;

/// <summary>The stages of a sign-in and the providers that they share. The test answers for the account service.</summary>
public sealed class KinlaySDKTests
{
    [Fact]
    public void Every_login_names_the_device_and_a_provider_lasts_until_the_mode_changes()
    {
        using var game = new HeadlessGame();
        var factory = game.App.Scope.Get<Factory>();
        var sdk = NewSdk(game);
        var login = sdk.InitAndLogin(Ann(), default).Result;
        Assert.Equal(factory.Device.DeviceIdObfuscated, (string?)login.Data!["device_id"]);

        // The factory hands out the very object that the SDK holds for as long as its cache
        // stands. UpdateCache(true) makes the same request give a new one, while the SDK keeps its
        // old provider.
        Assert.Same(sdk.Provider, factory.CreateProvider(ProviderType.FakeSN, new()));
        factory.UpdateCache(cacheIsForDevProviders: true);
        Assert.NotSame(sdk.Provider, factory.CreateProvider(ProviderType.FakeSN, new()));
    }

    /// <summary>
    /// An error of either kind fails the request and passes its code on. Code 5 also ends the
    /// login, whereas 1107 and an HTTP status of 500 leave the provider logged in.
    /// </summary>
    [Theory]
    [InlineData(200, 5, false)]
    [InlineData(200, 1107, true)]
    [InlineData(500, 500, true)]
    public void Only_a_refusal_of_the_login_itself_ends_it(int status, int code, bool staysLoggedIn)
    {
        using var game = new HeadlessGame();
        game.ExpectErrors("Error while requesting auth");
        // Three dollar signs make {{{code}}} the hole, so the remaining braces are plain JSON:
        // code 5 gives {"error":{"code":5}}.
        game.Link.Trouble = request => new(request, status, HttpBody.Json($$$"""{"error":{"code":{{{code}}}}}"""));
        var sdk = NewSdk(game);
        sdk.InitAndLogin(Ann(), default);

        var asking = sdk.LoadAuthForProject([], default);
        game.Run(.2);
        Assert.Equal((false, code), (asking.Result.Success, asking.Result.ErrorCode));
        Assert.Equal(staysLoggedIn, sdk.Provider!.LoggedIn);
    }

    /// <summary>
    /// An empty list makes no providers, and Payment is then the Stub rather than null. In the
    /// second row three services make two providers, and the store is bound instead of Fake.
    /// </summary>
    [Theory]
    [InlineData(new int[0], new PaymentProviderType[0], PaymentProviderType.Stub)]
    [InlineData(new[] { 97, 15, 14 }, new[] { PaymentProviderType.GoogleIABv2, PaymentProviderType.Fake }, PaymentProviderType.GoogleIABv2)]
    [InlineData(new[] { 14, 9 }, new[] { PaymentProviderType.Google }, PaymentProviderType.Google)] // One store, described twice.
    public void A_session_pays_through_the_store_where_it_names_one(
        int[] services, PaymentProviderType[] made, PaymentProviderType bound)
    {
        using var game = new HeadlessGame();
        var session = JObject.Parse("""
            {"sid": "s", "distr": 1, "platform": 8, "project": {}, "instance": {}, "request_auth": "r", "user": {"id": "1"},
             "application": {"id": "1", "provider": {"id": 97}}}
            """);
        // Each number becomes an object of its own, so 14 and 9 are sent as
        // [{"pay_provider":14},{"pay_provider":9}].
        session["payment_services"] = new JArray(services.Select(type => new JObject { ["pay_provider"] = type }));
        var sdk = NewSdk(game);

        var authorizing = sdk.Authorize(session.ToString(), null, CancellationToken.None);
        game.Run(1);
        Assert.True(authorizing.Result.Success);
        Assert.Equal(made, sdk.Session!.PaymentProviders.Select(payment => payment.Provider));
        Assert.Equal(bound, sdk.Payment!.Provider);
    }

    static FakeSNProviderInitAndLoginParams Ann() => new("ann") { DoNotEarlyInitPaymentProviders = true };

    static KinlaySDK NewSdk(HeadlessGame game)
    {
        game.ExpectErrors("Cannot create gateway with type FakeSN"); // The developers' network has none.
        return new(
            game.App.Scope.Get<Factory>(), Platform.ANDROID, game.Link, new EngineKinlayLogger(), Distribution.NATIVE,
            clientType: null, dev: false, sandbox: null);
    }
}
