/*
 * Exercises the signed-in SDK against a practice server: profiles, long payloads, push tokens,
 * login codes and analytics. Each test makes an AccountPlayer over its own temporary folder, signs
 * in where the call needs it and reaches the SDK through the player's Manager. Requests are
 * recorded by player.Link and answered in later frames, so the game runs before a result is read.
 * The last push token is static and outlives a test, unlike the rest of this state.
 */
using Quillfen.Kinlay.Analytics;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Profiles;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;
using Server.Accounts;
using Server.Host;
using Server.Players;

namespace Tests;

/// <summary>What the account library offers once somebody is signed in.</summary>
public sealed class SignedInCallTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("calls");

    /// <summary>
    /// xUnit calls this after the test method, whose using has by then disposed of the player, and
    /// only then are the folders deleted.
    /// </summary>
    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void Profiles_are_told_to_those_who_are_signed_in()
    {
        using var player = NewPlayer();
        player.SignIn();
        var sdk = (KinlaySDK)player.Manager.Kinlay;
        player.Server.Get<PlayerStore>().Save(new(77) { Nickname = "Ann" });
        Assert.Equal("Ann", Assert.Single(Ask(sdk.ApiSession, ProfileRequestType.Get).Users).NickName);
        // Having no friends is a success with an empty list, not an error.
        Assert.True(Ask(sdk.ApiSession, ProfileRequestType.Friends) is { Success: true, Users: [] });
        Assert.Equal(401, Ask(new() { SessionId = "guessed" }, ProfileRequestType.GetExt).Error?.Code);

        ProfileResponse Ask(ApiRequestSession session, ProfileRequestType type)
        {
            var holder = new ProfileRequestHolder(new(player.Link, session, null), new(ProviderType.Guest, "1", Platform.ANDROID));
            // Only 77 was saved in the store. The empty id and the unknown 78 are left out of the
            // answer without failing it, hence the single user.
            var asking = holder.RunRequest(type, new(null, ["77", "", "78"]));
            player.Game.Run(.2);
            return asking.Result;
        }
    }

    [Fact]
    public void A_long_payload_comes_back_from_the_server()
    {
        using var player = NewPlayer();
        player.SignIn();
        var sdk = (KinlaySDK)player.Manager.Kinlay;
        // At 300 characters the text exceeds maxlen, so Serialize returns a short name at once and
        // sends the text itself to the server, with no frame run yet.
        string text = new('x', 300), name = sdk.PayloadSerializer.Serialize(text, maxlen: 64)!;
        var value = sdk.PayloadSerializer.Deserialize(name)!;
        Assert.Equal("/api/payload/set", player.Link.Calls[^1].Uri.AbsolutePath); // The question waits for the store.
        // Half a second has room for both requests in turn: the text is stored first, then asked
        // for by its name.
        player.Game.Run(.5);
        Assert.Equal(text, (string?)value.Result!.Data);
    }

    [Fact]
    public void A_push_token_goes_with_the_sign_in_and_later_only_when_it_has_changed()
    {
        using var player = NewPlayer();
        // LastToken is static, so it is cleared even when an assertion fails; otherwise the next
        // test would begin with a token already registered.
        try
        {
            Register("first");
            player.SignIn();
            Assert.Contains("\"push_token\":\"first\"", Bodies("/v3/auth").Single());
            // Lets the calls of the sign-in finish before the list is cleared, so that only
            // requests caused by the registrations below are counted.
            player.Game.Run(.2);
            player.Link.Calls.Clear();

            // Three registrations cause one request: "first" went with the sign-in, "second" is
            // new, and its repeat is no change.
            Register("first");
            Register("second");
            Register("second");
            Assert.Equal(["""{"push_token":"second","push_token_type":3}"""], Bodies("/api/platform/push_token_changed"));
            Assert.Equal("second", ((KinlaySDK)player.Manager.Kinlay).Session!.PushToken);
        }
        finally
        {
            PushRegistrarExtension.LastToken = null;
        }

        IEnumerable<string> Bodies(string path) =>
            player.Link.Calls.Where(call => call.Uri.AbsolutePath == path).Select(call => call.Body!.AsText());

        void Register(string token)
        {
            var registering = PushRegistrarExtension.RegisterPushToken(
                player.Manager.Kinlay, token, PushTokenType.PUSH_TOKEN_FIREBASE, default);
            player.Game.Run(.2);
            registering.ThrowIfError();
        }
    }

    [Fact]
    public void A_code_lasts_a_minute()
    {
        using var player = NewPlayer();
        var accounts = player.Server.Get<PracticeAccounts>();
        // Both codes are issued at the same moment, so that one is still unspent for the late
        // check. The first is spent after 59 seconds, the second refused after 59 + 2 = 61.
        string quick = accounts.IssueCode(1), slow = accounts.IssueCode(1);
        player.Game.Pass(TimeSpan.FromSeconds(59));
        Assert.Equal(1, accounts.SpendCode(quick));
        player.Game.Pass(TimeSpan.FromSeconds(2));
        Assert.Throws<Refusal>(() => accounts.SpendCode(slow));
    }

    [Fact]
    public void Events_are_stamped_with_the_player_also_after_a_second_sign_in()
    {
        using var player = NewPlayer();
        var analytics = new Stamping();
        // Set before the first sign-in, so that both sign-ins find the analytics in place.
        player.Manager.InitParams.SetAnalytics(analytics);
        player.SignIn();
        player.SignIn();
        var stamped = new ValidatedAnalyticsEvent("battle");
        analytics.SendEvent(stamped);
        Assert.Contains(player.Manager.Kinlay.User!.Id!, $"{stamped.EventParameters["uid"]}");

        List<string> lines = [];
        // Listens only around the one call, so lines logged elsewhere do not count. The event is
        // static, and the handler would stay attached if it were not removed.
        EngineConsole.Received += Hear;
        player.Game.ExpectErrors("Stop manually adding parameter \"country\"");
        stamped.AddEventParameterCommon("country", "NL", "/pd16");
        EngineConsole.Received -= Hear;
        Assert.Single(lines);

        void Hear(string text, string stackTrace, ConsoleLineKind kind) => lines.Add(text);
    }

    AccountPlayer NewPlayer() => new(Path.Combine(folder.FullName, "server"), new(Path.Combine(folder.FullName, "player")));

    sealed class Stamping : IAnalyticsManager
    {
        public List<Action<IAnalyticsEvent>> CommonEventParameters { get; } = [];

        public MarloTask SendEvent(IAnalyticsEvent analyticsEvent)
        {
            // Runs the registered actions on the event and sends it nowhere, so the test can read
            // the stamps from the event itself.
            CommonEventParameters.ForEach(add => add(analyticsEvent));
            return MarloTasksUtilities.CompletedTask;
        }
    }
}
