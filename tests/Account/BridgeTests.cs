using Engine;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Common.Utils;
using Quillfen.Kinlay.Engine.IOS;
using Quillfen.Kinlay.Locales;
using Quillfen.Kinlay.OAuth;

namespace Tests;

/// <summary>The bridges between the account library and its platforms.</summary>
public sealed class BridgeTests
{
    [Fact]
    public void A_page_reaches_its_callbacks_until_one_removes_them_all()
    {
        var bridge = new JSBridge();
        List<string> heard = [];
        Action<IJSBridgeCallback> staying = call => call.ApplyArguments<string, int>((text, number) => heard.Add($"{text} {number}"));
        Action<JSBridgeCallback> ending = call => call.RemoveCallback(all: true);
        object?[] args = [staying, ending];
        bridge.Call("run", args);

        Send(0, """ "0": "a", "1": 2 """);
        Send(0, """ "0": "b" """);
        Assert.ThrowsAny<ArgumentException>(() => Send(0, """ "1": 2, "0": "a" """));
        Send(1, "");
        Send(0, """ "0": "late" """);
        Assert.Equal(["a 2", "b 0"], heard);
        Assert.Throws<NotSupportedException>(() => bridge.Call("run", [() => { }]));
        bridge.Destroy();

        void Send(int callback, string values) =>
            bridge.OnCallback($$"""{"cbid": {{$"{args[callback]}"["jsbridge_cb_id".Length..]}}, "args": { {{values}} } }""");
    }

    [Fact]
    public void The_absent_plug_in_cannot_be_called_but_its_messages_are_read()
    {
        using var game = new HeadlessGame(install: _ => { });
        var bridge = new IOSBridge(game.App.Scenes);
        List<string?> results = [];
        bridge.GameCenter_OnLogin += login => results.Add(login?.Result);
        bridge.Receiver.GameCenter_OnLogin("""{"result": "canceled"}""");
        bridge.Receiver.GameCenter_OnLogin("");
        Assert.Equal(["canceled", null], results);
        Assert.Throws<NotSupportedException>(() => new Device(bridge).Id);
    }

    [Theory]
    [InlineData("en", "US", "en_US"), InlineData("de", "", "de"), InlineData("se", "NO", "nb_NO")]
    [InlineData("en", "XX-YY", "en"), InlineData("xx", "YY", null), InlineData("", "US", null)]
    public void The_first_locale_of_the_device_becomes_one_that_the_backend_knows(string language, string country, string? sent)
    {
        var names = new AndroidNamesGetter(new() { Locales = [new(language, country), new("ru", "RU")] });
        Assert.Equal(sent, new SystemCultureGetter(names, new CultureNameCorrector(), new CultureNameResolver()).GetCultures().First().ToMarloString());
    }

    [Theory, InlineData("ar_EG", "ar-SA"), InlineData("ru_XX-YY", "ru-RU"), InlineData("xx_YY", null), InlineData("", null)]
    public void A_locale_of_the_backend_becomes_the_nearest_culture(string locale, string? culture) =>
        Assert.Equal(culture, locale.MarloLocaleToCultureInfo()?.Name);

    [Theory]
    [InlineData("5", true, 1, 0, 0), InlineData("", false, 0, 0, 0), InlineData("562949953445888", false, 0, 3, 1)]
    [InlineData("18446744073709551615", true, 3, 15, 16383)]
    public void Flags_are_unpacked(string packed, bool likes, int sex, int solvency, int visits)
    {
        var flags = (MarloFlags)packed;
        Assert.Equal((likes, sex, solvency, visits), (flags.Likes, flags.Sex, flags.Solvency, flags.Visits));
    }

    [Fact]
    public void A_class_is_made_by_its_name_where_the_build_has_it()
    {
        const string name = nameof(LocalhostOAuthSettings);
        string? space = typeof(LocalhostOAuthSettings).Namespace;
        Assert.Equal(80, TypesUtils.AssemblyCreateObjectOfType<LocalhostOAuthSettings>(name, space, "Account", 80, true)?.Port);
        Assert.Equal(typeof(LocalhostOAuthSettings), TypesUtils.AssemblyGetType(name, space, assemblyName: null));
        Assert.Null(TypesUtils.AssemblyGetType(name, space, "Core"));
        Assert.Null(TypesUtils.AssemblyCreateObjectOfType<object>(name, space, "Absent"));
    }

    [Fact]
    public void A_token_in_the_preferences_moves_to_the_credentials()
    {
        using var game = new HeadlessGame(install: _ => { });
        var folder = game.App.Scope.Get<PlayerFolder>();
        var preferences = game.App.Scope.Get<Preferences>();
        preferences.Set("Token", "old secret");
        preferences.Save();
        Assert.Equal("old secret", new Credentials(folder, preferences).Get("Token"));
        Assert.DoesNotContain("old secret", folder.ReadText("preferences.json"));
        Assert.Equal("old secret", new Credentials(folder, new(folder)).Get("Token"));
    }
}
