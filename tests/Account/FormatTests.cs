using System.Globalization;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Analytics;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Capabilities;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Locales;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Sdk;
using Quillfen.Kinlay.Viral;
using Quillfen.Network.Http;

namespace Tests;

/// <summary>How the account library writes what it sends, and reads what it gets.</summary>
public sealed class FormatTests
{
    [Theory]
    [InlineData("A", "A", "A")]
    [InlineData("B C A D E", "A", "A,B,C,D")]
    [InlineData("E D C B A", "A", "A,B,C,D,E")]
    public void A_guest_shows_at_most_five_ids_the_current_one_first(string known, string current, string shown)
    {
        string Hash(string name) => DeviceHelper.ObfuscateDeviceId(name);
        using var game = new HeadlessGame();
        var preferences = game.App.Scope.Get<Preferences>();
        preferences.Set("Kinlay.Device.Ids", JsonConvert.SerializeObject(known.Split(' ')));
        var device = new DeviceHelper(new Device(current), preferences);
        var provider = new GuestProvider(new Factory(device, MockPaymentDialog.Fail, game.App.Scope));
        provider.Init(Platform.ANDROID, null, new GuestProviderInitAndLoginParams("Ann"));
        var result = provider.Login(default).Result;
        Assert.NotNull(result.Data!["sig"]);
        string[] ids = ((string)result.Data["device_id"]!).Split(',');
        Assert.Equal(Hash(current), ids[0]);
        Assert.Equal(shown.Split(',').Select(Hash).Order(), ids.Order());
    }

    [Theory]
    [InlineData("x?a=1&b", "/x?a=1&b=&c=d%20e&sid=s")]
    [InlineData("//v3/auth", "/v3/auth?c=d%20e")]
    public void A_call_names_its_session_but_for_the_sign_in(string path, string address)
    {
        var call = new ApiRequest<JObject>(new() { SessionId = "s" }, path) { AdditionalQuery = new() { ["c"] = "d e" } };
        Assert.Equal(address, HttpExtentions.ToHttpRequest(call).Uri.PathAndQuery);
    }

    [Theory]
    [InlineData("1", "1")]
    [InlineData("0", "0")]
    [InlineData("2", "0")]
    [InlineData("true", "0")]
    [InlineData("""["ios","ANDROID","toaster"]""", """["ios","android"]""")]
    [InlineData("""["!ios","android"]""", """["canvas","extcanvas","android","winmobile","amazone","desktop"]""")]
    public void A_capability_lists_its_platforms(string json, string written) =>
        Assert.Equal(written, JsonConvert.SerializeObject(JsonConvert.DeserializeObject<FeaturesSupported>(json)));

    [Fact]
    public void A_service_cannot_allow_what_the_game_does_not_offer()
    {
        string Invite(string? server, string? client) =>
            JObject.FromObject(FeaturesExtensions.DeserializeFeatures(Table(server), Table(client))!)["invite"]!["supported"]!.ToString(Formatting.None);
        JObject? Table(string? supported) => supported == null ? null : new() { ["invite"] = new JObject { ["supported"] = JToken.Parse(supported) } };

        Assert.Equal("""["ios","android"]""", Invite("1", """["ios","android"]"""));
        Assert.Equal("""["ios"]""", Invite("""["ios","desktop"]""", """["ios","android"]"""));
        Assert.Equal("1", Invite(null, "1"));
        Assert.Equal("1", Invite("null", "1"));
        Assert.Equal("0", Invite("1", null));
    }

    [Fact]
    public void Payloads_come_back_as_they_were()
    {
        Assert.Equal("AYWJj", PayloadSerializer.SerizalizeInPlace("abc"));
        Assert.Equal("ANQ", PayloadSerializer.SerizalizeInPlace(5));
        Assert.Equal("BeyJhIjoxfQ", PayloadSerializer.SerizalizeInPlace(new JObject { ["a"] = 1 }));
        var serializer = new PayloadSerializer(null, null);
        Assert.Equal("é", serializer.Deserialize<string>(PayloadSerializer.SerizalizeInPlace("é"))!.Result!.Data);
        Assert.False(serializer.Deserialize("Z1")!.Result!.Success);
    }

    [Fact]
    public void A_message_is_cut_to_the_limits_of_its_network()
    {
        var limits = JsonConvert.DeserializeObject<ViralMessageFeatures>("""
            {"max_title": 5, "max_text": 2, "max_payload": 40, "link": {"max_count": 2, "max_payload": 40}}
            """);
        var message = new ViralRequestMessage
        {
            Title = "abcdef",
            Text = "abcdef",
            Payload = "abc",
            Attachments = [new()],
            Links = [new() { Payload = 5 }, new(), new()],
        };
        var cut = message.Clone();
        new ViralMessageNormalizer(new PayloadSerializer(settings: null)).Normalize(cut, limits);
        Assert.Equal(("ab...", "", "AYWJj"), (cut.Title, cut.Text, cut.SerializedPayload));
        Assert.Empty(cut.Attachments!);
        Assert.Equal(["ANQ", "AYWJj"], cut.Links!.Select(link => link.SerializedPayload));
        Assert.Null(message.Links[1].Payload);
    }

    [Theory]
    [InlineData("en_US", "en_US")]
    [InlineData("ar_EG", "ar_SA")]
    [InlineData("de", "de")]
    [InlineData("xx_YY", null)]
    [InlineData("", null)]
    public void Locales_are_written_with_an_underscore(string text, string? written) => Assert.Equal(written, text.MarloLocaleToCultureInfo().ToMarloString());

    [Theory]
    [InlineData("fr-CH", "fr-CH")]
    [InlineData("ja-JP de-AT", "de-DE")]
    [InlineData("ja-JP", "en-US")]
    public void The_nearest_language_is_chosen(string preferred, string chosen)
    {
        CultureInfo[] available = [new("fr-FR"), new("fr-CH"), new("de-DE")];
        Assert.Equal(chosen, new CultureResolver().ResolveCulture(preferred.Split(' ').Select(name => new CultureInfo(name)), available, new("en-US")).Name);
    }

    [Fact]
    public void Players_have_photos_that_fit()
    {
        var user = Tools.JSONDeserialize<User>("""{"provider": 9, "photo": "//net/small=s50-c", "photo_big": "http://net/big", "birthday": 19991231}""")!;
        Assert.Equal(("https://net/small=s50-c", "https://net/big"), (user.photo, user.photoBig));
        Assert.Equal("https://net/small=s120-c", user.AvatarUrl(120, 120));
        Assert.Equal(19991231, (int)JObject.FromObject(user)["birthday"]!);
    }

    [Fact]
    public void Goods_are_priced_by_the_tier_that_reaches_the_quantity()
    {
        var product = Tools.JSONDeserialize<MarloPaymentProduct>("""
            {"id": "gems", "base_price": 1, "items": [{"price": 1, "quantity": 10}, {"price": 5, "quantity": 60}]}
            """)!;
        Assert.Equal([1d, 1, 5, 5], new[] { .5, 3, 5, 7 }.Select(price => product.ItemForPrice(price)).Select(item => item.Quantity >= 60 ? 5d : 1));
        Assert.Equal(3, product.ItemForPrice(3).Price);
        Assert.Equal(10, product.ItemForQuantity(120, unlimitedPrice: false).Price);
        product.MaxPrice = 8;
        Assert.Equal(8, product.ItemForQuantity(120, unlimitedPrice: false).Price);
        Assert.Equal(10, product.Clone().ItemForQuantity(120, unlimitedPrice: false).Price);
    }

    [Fact]
    public void Items_follow_the_discount_and_the_currency_of_their_product()
    {
        var product = Tools.JSONDeserialize<MarloPaymentProduct>("""{"items": [{"price": 10, "bonus": 5}], "base_price": 4}""")!;
        var item = product.GetItems().Single();
        Assert.Equal([2, 5], [item.BaseQuantity, item.BonusQuantity]);
        Assert.Equal(10, product.ItemForPrice(20).BonusQuantity);
        product.Discount = 2;
        product.Currency = new("EUR", ExchangeRate: 2);
        Assert.Equal([5, 10], [item.BaseQuantity, item.BonusQuantity]);
        Assert.Equal("5 EUR", item.GetDisplayLocalPrice());
        Assert.Equal(.12, product.ItemForLocalPrice(.125, lockLocalPrice: true).LocalPrice);
    }

    public static TheoryData<string, Action<ValidatedAnalyticsEvent>> Refused => new()
    {
        { "a text of 501 bytes", statistic => statistic.AddStringParameter("text", new('x', 501), StringPostfixTypeLimit.String) },
        { "251 letters of two bytes", statistic => statistic.AddStringParameter("text", new('é', 251), StringPostfixTypeLimit.String) },
        { "a name that the collector fills", statistic => statistic.AddStringParameter("Geo_City", "Rome", StringPostfixTypeLimit.String) },
        { "a name with a setter of its own", statistic => statistic.AddStringParameter("uid", "1", StringPostfixTypeLimit.String) },
        { "a byte above 255", statistic => statistic.AddIntParameter("number", 256, IntPostfixTypeLimit.ui8) },
        { "a byte below 0", statistic => statistic.AddIntParameter("number", -1, IntPostfixTypeLimit.ui8) },
        { "a negative count", statistic => statistic.SetVisits(-1) },
        { "11 texts", statistic => statistic.AddStringArray("texts", new string[11], StringArrayPostfixTypeLimit.arrpd16) },
        { "a project with a hyphen", statistic => statistic.SetProject("a-b") },
        { "a value twice", statistic => statistic.AddStringParameter("text", "again", StringPostfixTypeLimit.String) },
    };

    [Theory, MemberData(nameof(Refused))]
    public void A_statistic_takes_only_what_the_collector_takes(string what, Action<ValidatedAnalyticsEvent> add)
    {
        var statistic = new ValidatedAnalyticsEvent("fps");
        if (what == "a value twice") add(statistic);
        string before = statistic.ToString();
        Assert.ThrowsAny<AnalyticsException>(() => add(statistic));
        Assert.Equal(before, statistic.ToString());
    }

    [Theory]
    [InlineData(200, "Spring", "Spring")]
    [InlineData(204, null, null)]
    [InlineData(404, "<html>", null)]
    public void The_account_service_knows_a_players_campaign(int status, string? body, string? campaign)
    {
        using var game = new HeadlessGame();
        if (campaign == null) game.ExpectErrors("Expected non empty content", "status_code: NotFound");
        game.Link.Trouble = request => new(request, status, body == null ? null : HttpBody.Text(body));
        var domains = game.App.Scope.Get<MarloCheckDomainAvailability>();
        var task = AdjustHelper.GetCampaignGroupNameByInstallReferrer(isDev: false, "from=friend", projectId: 1, clientType: null, game.Link, domains);
        game.Run(1);
        Assert.Equal(campaign, task.Result);
        Assert.Equal("""{"project":1,"platform":8,"install_referrer":"from=friend"}""", game.Link.Calls[0].Body!.AsText());
    }

    [Fact]
    public void Differences_of_two_texts_are_named()
    {
        var one = JObject.Parse("""{"a": 1, "b": [1], "d": {"e": 5}}""");
        var other = JObject.Parse("""{"a": 2, "b": {}, "c": 0, "d": {"e": "5"}}""");
        Assert.False(Tools.JSONDeepCompare(one, other, out string report, strict: false));
        Assert.Equal("""
            Key a: Integer 1 != Integer 2
            Value with key b should be of type Array, but it is Object instead
            The following keys are not present in the source:
            c

            """, report);
        Assert.False(Tools.JSONDeepCompare(new JArray(1, 2), new JArray(1, 3), out report, "list", strict: true));
        Assert.Equal("Key list[1]: 2 != 3\n", report);
        Assert.True(Tools.DeepEquals(.1, "0.10", strict: false));
        Assert.False(Tools.DeepEquals("0.2", .1, strict: false));
        Assert.False(Tools.DeepEquals(5, "5", strict: true));
    }

    [Fact]
    public void A_token_is_given_only_with_its_permissions()
    {
        using var game = new HeadlessGame();
        var tokens = new VellumCachedAccessTokenGateway(new(game.App.Scope.Get<PlayerFolder>(), game.App.Scope.Get<Preferences>()));
        Assert.Null(tokens.LoadAccessToken("net"));
        tokens.SaveAccessToken("net", "secret", ["email", "friends"]);
        Assert.Equal("secret", tokens.LoadAccessToken("net"));
        Assert.Equal("secret", tokens.LoadAccessToken("net", ["email"]));
        Assert.Null(tokens.LoadAccessToken("net", ["email", "photos"]));
    }

    sealed record Device(string? Id) : IDevice;
}
