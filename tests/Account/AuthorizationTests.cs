using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Backend;
using Quillfen.Network.Http;
using Server.Host;

namespace Tests;

/// <summary>The account library against the local account service, on one clock.</summary>
public sealed class AuthorizationTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("accounts");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void A_device_keeps_its_account()
    {
        string first = IdOf("first");
        Assert.NotEqual(first, IdOf("second"));
        Assert.Equal(first, IdOf("first"));

        // The file with the id is lost, but the installation remembers that it had one.
        File.Delete(Path.Combine(folder.FullName, "first", "device"));
        Assert.Equal(first, IdOf("first"));
        Assert.Equal(first, IdOf("first"));

        using var player = Play("first");
        player.Game.ExpectErrors("known device ids is damaged");
        player.Game.App.Scope.Get<Preferences>().Set("Kinlay.Device.Ids", "[\"damaged");
        Assert.True(player.SignIn().Success);
        Assert.Equal(first, player.Manager.ServerData.Social!.User!.Id);
    }

    [Fact]
    public void Who_invited_the_player_is_of_no_importance()
    {
        using var player = Play("first");
        player.Game.ExpectErrors("The inviter is not known");
        player.Link.Trouble = request =>
        {
            var reply = JObject.Parse(player.Server.Answer(request).Body!.AsText());
            reply["social"]!["auth"]!["payload"] = new JObject { ["p"] = new JArray("not", "a name") };
            return new(request, 200, HttpBody.Json(reply.ToString()));
        };
        Assert.True(player.SignIn().Success && player.Manager.Authorized);
    }

    [Fact]
    public void A_session_is_random_and_ends_when_nobody_uses_it()
    {
        using var player = Play("first");
        player.SignIn();
        string session = player.Manager.Kinlay.RequestAuth!;
        player.SignIn();
        Assert.NotEqual(session, player.Manager.Kinlay.RequestAuth);

        const string address = "http://local/social/payment/info?request_auth=";
        int Ask(string authorization) => player.Server.Answer(new(HttpMethod.Post, new(address + authorization))).Status;
        Assert.Equal(200, Ask(session));
        Assert.Equal(403, Ask("0123456789abcdef"));
        player.Game.Pass(Sessions.Life);
        Assert.Equal(200, Ask(session));
        player.Game.Pass(Sessions.Life + TimeSpan.FromSeconds(1));
        Assert.Equal(403, Ask(session));
    }

    [Fact]
    public void One_manager_signs_in_at_a_time()
    {
        using var player = Play("first");
        var second = new MarloManager(player.Manager.InitParams);
        Assert.StartsWith("MarloManager was destroyed.", player.SignIn().ErrorMessage);
        player.Manager.Setup(second.InitParams);
        Assert.True(player.SignIn().Success);
        Assert.Equal((MarloAuthorizeError.LoginProviderFailed, false), (second.Authorize(null, default).Result.ErrorType, second.Authorized));
    }

    sealed class Knight : MarloUser
    {
        [JsonProperty("horse")] public string? Horse { get; set; }
        [JsonProperty("gold")] public long Gold { get; set; }
    }

    sealed class Potion : MarloPaymentItem
    {
        [JsonProperty("colour")] public string? Colour { get; set; }
    }

    [Fact]
    public void A_project_gets_its_own_kinds_of_player_and_goods()
    {
        using var player = Play("first");
        var manager = new MarloManager<Knight, JObject, MarloPaymentProduct<Potion>, Potion>(player.Manager.InitParams);
        player.Link.Trouble = request =>
        {
            var reply = JObject.Parse(player.Server.Answer(request).Body!.AsText());
            var user = reply.SelectToken("$..social.user")!;
            user["horse"] = "Star";
            user["gold"] = 5;
            user["silver"] = 7;
            reply["stat"] = JObject.Parse("""{"user_currency_map": {"currency_hard": "gold", "currency_soft": "silver"}}""");
            reply.SelectToken("$..social")!["payment"] = JObject.Parse("""{"products": {"potions": {"items": [{"price": 1, "colour": "red"}]}}}""");
            return new(request, 200, HttpBody.Json(reply.ToString()));
        };

        Assert.True(player.SignIn(manager).Success);

        var social = manager.ServerData.Social!;
        Assert.Equal("Star", social.User!.Horse);
        social.User.Gold++;
        Assert.Equal([6, 7], social.User.GetCurrenciesForStat());
        Assert.Equal("red", social.Payment!.GetProducts()![0].Clone().ItemForPrice(3).Colour);
        Assert.Same(social, MarloHelper.Instance!.ServerData.Social);
        manager.Destroy();
    }

    [Theory, InlineData("nonsense"), InlineData("[null]"), InlineData("{}")]
    public void Damaged_answers_about_consent_count_as_none(string stored)
    {
        using var preferences = new Preferences(new(folder.FullName));
        preferences.Set(MarloGdprStorage.ENABLED_PLAYER_PREF_KEY, stored);
        var storage = new MarloGdprStorage(preferences);
        Assert.Null(storage.IsGdprEnabled(isDev: false, "app"));
        storage.SetGdprEnabled(isDev: false, "app", true);
        Assert.Equal((true, null), (storage.IsGdprEnabled(isDev: false, "app"), storage.IsGdprEnabled(isDev: true, "app")));
    }

    [Fact]
    public void A_login_with_a_wrong_signature_is_refused()
    {
        using var player = Play("first");
        player.Link.Trouble = request =>
        {
            var login = JObject.Parse(request.Body!.AsText());
            login["device_id"] = "somebody else's";
            return player.Server.Answer(new(request.Method, request.Uri, HttpBody.Text(login.ToString())));
        };
        player.Game.ExpectErrors("The signature is wrong");
        var result = player.SignIn();
        Assert.Equal((MarloAuthorizeError.ServerAuthError, "The signature is wrong"), (result.ErrorType, result.ErrorMessage));
    }

    public static TheoryData<string, int, string, MarloAuthorizeError, string> Troubles => new()
    {
        { "down", 0, "", MarloAuthorizeError.ServerAuthError, "Http Error: no answer" },
        { "broken", 500, "", MarloAuthorizeError.ServerAuthError, "Http Error: " },
        {
            "another page", 200, "<html><body>Log in to the hotel's network</body></html>",
            MarloAuthorizeError.ServerAuthError, "Error on deserializing http content"
        },
        {
            "half a reply", 200, """{"dev": false, "social": {"auth": {"sid": "5f""",
            MarloAuthorizeError.ServerAuthError, "Error on deserializing http content"
        },
        { "nothing", 200, "", MarloAuthorizeError.None, "ServerData is null" },
        { "refusal", 200, """{"error": {"code": 17, "msg": "No such project"}}""", MarloAuthorizeError.ServerAuthError, "No such project" },
        {
            "maintenance", 200, """{"error": {"code": 1107, "msg": "-", "data": [{}, {"code": 1118, "msg": "Back at noon"}]}}""",
            MarloAuthorizeError.MaintenanceMode, "Back at noon"
        },
        {
            "consent", 200, """{"error": {"code": 1107, "msg": "-", "data": [{"code": "gdpr_required"}]}}""",
            MarloAuthorizeError.GDPRRequired, "User's GDPR approval"
        },
        {
            "removal", 200,
            """{"error": {"code": 1107, "msg": "-", "data": [{"code": "gdpr_removal", "data": [{"remove_seconds_left": 60}]}]}}""",
            MarloAuthorizeError.GDPRRemoval, "Removal of user's"
        },
    };

    [Theory, MemberData(nameof(Troubles))]
    public void A_troubled_service_says_what_is_wrong_and_lets_the_player_in_once_it_is_well(
        string trouble, int status, string body, MarloAuthorizeError error, string message)
    {
        using var player = Play(trouble);
        player.Game.ExpectErrors("Error while requesting auth");
        player.Link.Trouble = request => new(request, status, HttpBody.Text(body), status == 0 ? "no answer" : null);
        var result = player.SignIn();
        Assert.False(result.Success);
        Assert.Equal(error, result.ErrorType);
        Assert.StartsWith(message, result.ErrorMessage);
        Assert.Equal(error == MarloAuthorizeError.GDPRRemoval ? 60 : null, (result.ErrorData as GdprRemoveUserError)?.RemoveSecondsLeft);
        Assert.Equal(error != MarloAuthorizeError.GDPRRequired, player.Gdpr.IsGdprAccepted);
        Assert.Single(player.Link.Calls);

        player.Link.Trouble = null;
        player.Gdpr.IsGdprAccepted = true;
        Assert.True(player.SignIn().Success);
    }

    string IdOf(string name)
    {
        using var player = Play(name);
        Assert.True(player.SignIn().Success);
        return player.Manager.ServerData.Social!.User!.Id!;
    }

    AccountPlayer Play(string name) => new(Path.Combine(folder.FullName, "server"), new(Path.Combine(folder.FullName, name)));
}
