/*
 * Drives sign-in by key through the game's own windows, with headless games that run one after
 * another in separate player folders on one shared server. A typical test links a game through
 * LinkNewGame, which closes it again, then starts the same or another folder, enters the key and
 * checks with AssertPlays whose game is running. Connect and TheGame lead to the running game, so
 * ids are read and checked before that game is disposed. Some tests go past the windows and read
 * the server's stores, damage files in a player's folder or answer requests themselves through
 * Link.Trouble.
 */
using System.Text.RegularExpressions;
using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.SignIn;
using Halden.Ui.Hint;
using Halden.Ui.Main;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Providers.Apple;
using Quillfen.Network.Http;
using Server.Accounts;
using Server.Host;
using Server.Players;
using static Tests.PracticePlayers;

namespace Tests;

public sealed class PracticeAccountTests : IDisposable
{
    /// <summary>
    /// Relative to a player's folder. The tests overwrite or delete this file to make a player lose
    /// his key, or plant a foreign key in it.
    /// </summary>
    const string keyFile = "credentials/PracticeAccountKey";
    /// <summary>
    /// xUnit makes a new instance for each test case, so no accounts, folders or log lines carry
    /// over from one case to the next.
    /// </summary>
    readonly PracticePlayers players = new();

    public void Dispose() => players.Dispose();

    /// <summary>
    /// The button word serves two windows: "Google" becomes loginGoogleButton in the settings and
    /// googleLogin on the splash. Both Apple routes share the same buttons and differ in the route
    /// alone.
    /// </summary>
    [Theory]
    [InlineData(SignInRoute.Google, "Google"), InlineData(SignInRoute.Apple, "Apple"), InlineData(SignInRoute.AppleWebView, "Apple")]
    public void A_linked_game_is_entered_from_a_second_folder_and_no_secret_is_logged(SignInRoute route, string button)
    {
        // Has to be set before the first start, because Start copies the route into the settings
        // of the game it makes.
        players.Route = route;
        var (id, key) = LinkNewGame("home", $"login{button}Button");
        List<string> secrets = [key];
        using (var game = players.Start("away"))
        {
            Choose(game, button.ToLowerInvariant() + "Login");
            // A key of the right shape that belongs to nobody is refused. The way back is needed
            // because EnterKey begins at haveKeyButton. The real key is then given in lower case
            // with a space before and a line break after it, and must still be accepted.
            EnterKey(game, "AAAAA-AAAAA-AAAAA-AAAAA");
            game.See("refusalLabel");
            game.Click("backButton");
            EnterKey(game, $" {key.ToLowerInvariant()}\n");
            game.Run(4);
            AssertPlays(id);
            string sent = string.Concat(game.Link.Calls.Select(call => $"{call.Uri} {call.Body?.AsText()}"));
            // Collects what stood for the key on the wire: runs of at least 32 lower-case hex
            // digits that follow a code field, a code parameter or the word proof. Group 1 leaves
            // out the prefix, so the log is searched for the bare value.
            secrets.AddRange(Regex.Matches(sent, "(?:\"code\":\"|code=|proof.{1,3}?)([0-9a-f]{32,})").Select(match => match.Groups[1].Value));
        }
        // Neither folder is asked for a key now: Start alone has to lead to the linked game, on
        // the second device as well as on the first.
        foreach (string player in (string[])["away", "home"])
        {
            using var game = players.Start(player);
            AssertPlays(id);
            Assert.NotEqual(ProviderType.Guest, Connect.manager!.Kinlay.Provider!.Id);
            secrets.AddRange(Directory.GetFiles(players.FolderOf(player).PathOf("credentials")).Select(File.ReadAllText));
        }
        // Keeps the next check from passing on too short a list. The key and one file from each
        // folder make three, so a fourth must come from the requests or from a further file.
        Assert.True(secrets.Count >= 4);
        // Case is ignored because the key was also typed in lower case. The log spans the games of
        // this test, since PracticePlayers listens from its construction on.
        Assert.DoesNotContain(players.Log, line => secrets.Exists(secret => line.Contains(secret, StringComparison.OrdinalIgnoreCase)));
    }

    [Theory, InlineData("first"), InlineData("second")]
    public void The_game_that_is_kept_loses_nothing_and_the_other_leaves_the_ranking(string choice)
    {
        var (linked, key) = LinkNewGame("one");
        using var game = players.Start("two");
        Choose(game, "guestLogin");
        // The first card stands for the game being played, the second for the one linked to the
        // key. The test runs once for each, so either side has to survive being kept.
        long playing = Connect.UserId, kept = choice == "first" ? playing : linked;
        var store = game.Server!.Get<PlayerStore>();
        var wallets = game.Server.Get<WalletStore>();
        var before = store.Get(kept);
        long coins = wallets.Count(kept, CurrencyTypeEnum.Soft);

        OpenSettings(game);
        game.Click("loginGoogleButton");
        EnterKey(game, key);
        // The player takes two minutes to decide, and the choice must still be accepted after
        // that.
        game.MoveCalendar(TimeSpan.FromMinutes(2));
        game.Click(choice);
        game.Click("chooseBtn");
        game.Run(6);

        AssertPlays(kept);
        // Holds for both choices: a guest's game that is kept takes over the Google link from the
        // other one.
        Assert.Equal(ProviderType.Google, Connect.GetChosenProvider());
        Assert.Equivalent(before, store.Get(kept));
        Assert.Equal(coins, wallets.Count(kept, CurrencyTypeEnum.Soft));
        game.AssertMirrorsServer();
        // The range covers ratings from zero up, and two games were made here, so a single result
        // shows that the game given up has left the ranking.
        Assert.Equal(kept, Assert.Single(store.FindByRating(0, int.MaxValue)).Id.Value);

        // Linking and choosing both post to this path, so the last call is the choice. Sent to the
        // server a second time, it must be refused.
        var resolution = game.Link.Calls.Last(call => call.Uri.AbsolutePath == "/social/merge");
        Assert.Contains("refused", game.Server.Answer(resolution).Body!.AsText());
    }

    [Fact]
    public void The_choice_shows_each_game_with_its_own_coins_and_its_last_visit()
    {
        var (linked, key) = LinkNewGame("one");
        using (var away = players.Start("away"))
        {
            // This visit, five hours on, is the one the choice has to report, not the earlier one
            // in which the game was linked.
            away.MoveCalendar(TimeSpan.FromHours(5));
            Choose(away, "googleLogin");
            EnterKey(away, key);
            away.Server!.Get<WalletStore>().Add(linked, CurrencyTypeEnum.Soft, 500);
        }
        using var game = players.Start("two");
        Choose(game, "guestLogin");
        // Each game starts from the present again, so this is 6.5 hours against 5 in the other
        // folder. The difference of 1.5 hours is shown as 2h.
        game.MoveCalendar(TimeSpan.FromHours(6.5));
        game.MoveCalendar(TimeSpan.FromDays(-20_000)); // The computer's clock is wrong from now on, the server's is not.
        TheGame.GetClass<WalletController>().TakeMoney(CurrencyTypeEnum.Soft, 50);
        OpenSettings(game);
        game.Click("loginGoogleButton");
        EnterKey(game, key);

        // Both games begin with 200 coins: 200 - 50 spent here gives 150, and 200 + 500 added at
        // the server gives 700. Swapped cards or a shared wallet would show in these numbers.
        Assert.Equal(("150", "Playing now"), (Read("first/softText"), Read("first/lastVisitText")));
        Assert.Equal(("700", "Last seen 2h ago"), (Read("second/softText"), Read("second/lastVisitText")));

        string Read(string label) => game.See(label).Get<Engine.Text>()!.Value;
    }

    [Fact]
    public void A_conflict_gives_nobody_a_third_game_and_its_ticket_serves_no_stranger()
    {
        var (linked, key) = LinkNewGame("one");
        long third = LinkNewGame("third").Id;
        using var game = players.Start("two");
        Choose(game, "guestLogin");
        // The session of the running guest. From here on the test speaks to the server directly,
        // because the windows offer no way to send such requests.
        string own = Connect.manager!.Kinlay.RequestAuth!;
        var accounts = game.Server!.Get<PracticeAccounts>();
        var sessions = game.Server.Get<Sessions>();
        // One session belongs to a player outside the conflict, the other to the linked game that
        // will be given up.
        sessions.Open("stranger", new(third));
        sessions.Open("given up", new(linked));

        // Here the session and ticket are right, but the game to keep is neither of the two in
        // conflict. Each refusal below gets a ticket of its own, so that none is refused merely
        // for a ticket already used.
        Assert.Equal("refused", (string?)Merge(own, Ticket(), third)["code"]);
        // The ticket was issued to the guest's session, so another signed-in player cannot use it,
        // even to keep his own game.
        Assert.Equal("refused", (string?)Merge("stranger", Ticket(), third)["code"]);
        Assert.Equal("refused", (string?)Merge("nobody", Ticket(), linked)["code"]);
        // The token belongs to the right account but was issued for Apple, while Login presents it
        // as Google's.
        string otherProvidersToken = accounts.IssueToken(accounts.Find(key)!.Value, ProviderType.AppleID);
        Assert.Equal("refused", (string?)Merge(own, Login("access_token", otherProvidersToken), linked)["code"]);
        // Four refused requests must have changed nothing, so the linked game's session is still
        // open.
        Assert.NotNull(sessions.FindSignIn("given up"));

        var ticket = Ticket();
        Assert.Equal("success", (string?)Merge(own, ticket, Connect.UserId)["merge_result"]);
        // Keeping the guest's game ends the session of the other one.
        Assert.Null(sessions.FindSignIn("given up"));
        Assert.Equal("refused", (string?)Merge(own, ticket, Connect.UserId)["code"]);

        // A login without a choice meets the conflict, and the reply's auth_params are the ticket
        // for the second request. A new code is issued for each call.
        JToken Ticket() => Merge(own, Login("code", accounts.IssueCode(accounts.Find(key)!.Value)), kept: null)["auth_params"]!;

        JArray Login(string proof, string value) => new(new JObject { ["provider"] = (int)ProviderType.Google, [proof] = value });

        // Posts one request the way the client would. A null in kept goes out as a JSON null,
        // which asks for the ticket, while an id names the game to keep.
        JObject Merge(string session, JToken login, long? kept)
        {
            var data = new JObject { ["request_auth"] = session, ["auth_params"] = login, ["mainacc"] = kept?.ToString() };
            var reply = game.Server.Answer(new(HttpMethod.Post, new("http://server.local/social/merge"), HttpBody.Json($"{data}")));
            return JObject.Parse(reply.Body!.AsText());
        }
    }

    [Fact]
    public void Who_cancels_plays_as_a_guest_and_is_told_of_no_failure()
    {
        using var game = players.Start("one", game => game.ExpectErrors("Error of Google authorization : Canceled", "LoginProviderCanceled"));
        Choose(game, "googleLogin");
        game.Click("cancelButton");
        game.Run(8);
        Assert.True(TheGame.GetClass<MainPresenter>().IsShown);
        Assert.Equal(ProviderType.Guest, Connect.GetChosenProvider());

        // The same cancellation from the settings: no hint may appear, and the Google button must
        // still be on offer.
        OpenSettings(game);
        game.Click("loginGoogleButton");
        game.Run(1);
        game.Click("cancelButton");
        game.Run(1);
        Assert.False(TheGame.GetClass<HintPresenter>().IsShown);
        game.See("loginGoogleButton");
    }

    /// <param name="key">What is left of it; null for nothing.</param>
    /// <param name="isDeviceLost">The id by which the guest is known is damaged, too.</param>
    [Theory]
    [InlineData("\0\0\0\0", false), InlineData("", true), InlineData(null, false), InlineData("AAAAA-AAAAA-AAAAA-AAAAA", true)]
    public void Who_has_lost_his_sign_in_is_told_so_and_plays_on_in_the_same_game(string? key, bool isDeviceLost)
    {
        var (id, goodKey) = LinkNewGame("one");
        var folder = players.FolderOf("one");
        // Null takes the whole credentials folder away, while an empty or damaged text leaves a
        // file that cannot be used.
        if (key == null) Directory.Delete(folder.PathOf("credentials"), recursive: true);
        else folder.WriteText(keyFile, key);
        if (isDeviceLost) folder.WriteText("device", "\0\0\0\0");
        // The first round enters the good key and is back with Google. The key file is then
        // damaged again, so that the second round meets the same loss and plays on as a guest.
        // Both must end in the same game.
        foreach (bool hasKey in (bool[])[true, false])
        {
            using var game = players.Start("one", game => game.ExpectErrors("Error of Google authorization : Canceled", "device is damaged"));
            Assert.Contains("was lost", game.See("PracticeAccountView/messageLabel").Get<Engine.Text>()!.Value);
            // Offering a new account here could lead the player away from the game he already has.
            Assert.Null(game.TrySee("newAccountButton"));
            if (hasKey) EnterKey(game, goodKey);
            else game.Click("playOnButton");
            game.Run(4);
            AssertPlays(id);
            Assert.Equal(hasKey ? ProviderType.Google : ProviderType.Guest, Connect.GetChosenProvider());
            if (hasKey) folder.WriteText(keyFile, "damaged again");
        }
    }

    /// <param name="hasPlayed">Whether the second folder has a game of its own, whose key is lost.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_enters_his_key_at_a_later_start_leaves_no_unplayed_game_behind_and_loses_none(bool hasPlayed)
    {
        var (id, key) = LinkNewGame("home");
        // The game that must come up when the key is lost again: the second folder's own one if it
        // has played, otherwise the one entered by key.
        long fallback = hasPlayed ? LinkNewGame("away").Id : id;
        // Without a game of its own, the folder is left at the key window during its first start,
        // so the next start has to resume an unfinished sign-in.
        if (hasPlayed) players.FolderOf("away").Delete(keyFile);
        else using (var game = players.Start("away")) Choose(game, "googleLogin");
        using (var game = players.Start("away"))
        {
            EnterKey(game, key);
            game.Run(4);
            AssertPlays(id);
        }
        // Losing the key once more shows which game the folder falls back to when the player
        // declines to enter one.
        players.FolderOf("away").Delete(keyFile);
        using (var game = players.Start("away", game => game.ExpectErrors("Error of Google authorization : Canceled")))
        {
            game.Click("playOnButton");
            game.Run(4);
            AssertPlays(fallback);
        }
        // Both folders start again without any window, which shows that the fallback was stored
        // and the first player's game was left alone.
        using (players.Start("away")) AssertPlays(fallback);
        using (players.Start("home")) AssertPlays(id);
    }

    /// <param name="isKnown">An earlier version has remembered the key, although it was never linked.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_leaves_the_choice_between_two_games_is_asked_for_a_key_again(bool isKnown)
    {
        string foreignKey = LinkNewGame("other").Key;
        if (isKnown) players.FolderOf("one").WriteText(keyFile, foreignKey);
        long id;
        using (var game = players.Start("one"))
        {
            Choose(game, "guestLogin");
            id = Connect.UserId;
            OpenSettings(game);
            game.Click("loginGoogleButton");
            // With the key already in the folder, pressing the button leads straight to the
            // choice. Without it the player has to enter the key first.
            if (!isKnown) EnterKey(game, foreignKey);
            game.Run(1);
            game.See("makeChoiceBtn");
            // The restart leaves the choice unanswered. EnterKey below runs in both cases and
            // needs its window, so it fails if the foreign key is still taken from memory.
            TheGame.GetClass<GlobalStateController>().Restart();
            game.Run(6);
            OpenSettings(game);
            game.Click("loginGoogleButton");
            EnterKey(game, foreignKey);
            game.See("makeChoiceBtn");
        }
        using (var game = players.Start("one"))
        {
            OpenSettings(game);
            game.Click("loginGoogleButton");
            // Linking a new account succeeds only if the foreign key was not kept from the
            // abandoned choice.
            MakeAccount(game);
            game.See("loginAlreadyButton");
        }
        using (players.Start("one")) AssertPlays(id);
    }

    /// <param name="isLinked">The server has linked it, and ended before it could say so.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void An_account_of_the_first_start_is_remembered_although_nobody_has_confirmed_its_link(bool isLinked)
    {
        long id;
        using (var game = players.Start("one", game => game.ExpectErrors("Authentication failed", "Connect to kinlay failed")))
        {
            // Null lets a request go on to the server. For a merge the client gets a 503 either
            // way, so it cannot tell whether the link was made before the failure.
            game.Link.Trouble = request =>
            {
                if (request.Uri.AbsolutePath != "/social/merge") return null;
                if (isLinked) game.Server!.Answer(request);
                return new(request, 503);
            };
            Choose(game, "googleLogin");
            MakeAccount(game);
            game.Run(5);
            id = Connect.UserId;
            AssertPlays(id);
        }
        // No trouble is set and no key entered this time, so the account must have been stored
        // before its link was confirmed.
        using (players.Start("one")) AssertPlays(id);
    }

    [Fact]
    public void A_code_is_good_once_and_a_refused_one_is_followed_by_another()
    {
        long id = LinkNewGame("one").Id;
        int attempts = 0;
        using var game = players.Start("one", game =>
        {
            // Set up before the game begins, because the sign-in under test happens inside Start.
            game.ExpectErrors("The code is wrong, spent or too old");
            // A thief is quicker with the first code.
            game.Link.Trouble = call =>
            {
                if (call.Uri.AbsolutePath != "/v3/auth") return null;
                attempts++;
                // Hands the first request to the server ahead of the client, which uses up its
                // code. The null below then lets the client's own request through, to be refused,
                // and a second attempt with a new code must succeed.
                if (attempts == 1) Assert.DoesNotContain("\"error\"", game.Server!.Answer(call).Body!.AsText());
                return null;
            };
        });
        AssertPlays(id);
        Assert.Equal(2, attempts);
    }

    [Fact]
    public void A_refused_token_is_dropped_and_the_player_is_asked_again()
    {
        players.Route = SignInRoute.AppleWebView;
        var (id, key) = LinkNewGame("one", "loginAppleButton");
        // Replaces the stored token with one the server does not know. The key window must follow
        // at the next start, or EnterKey finds no button.
        players.FolderOf("one").WriteText("credentials/" + AppleDesktopProvider.AppleJwdToken, "forged");
        using var game = players.Start("one", game => game.ExpectErrors("The token is not known"));
        EnterKey(game, key);
        game.Run(4);
        AssertPlays(id);
    }

    [Fact]
    public void The_window_outlives_a_restart_and_its_late_answer_blocks_no_later_login()
    {
        using var game = players.Start("one");
        Choose(game, "guestLogin");
        // Not awaited, so that the restart happens while the window is open. The task is kept to
        // see how it ends.
        var abandoned = Connect.ReLogin(ProviderType.Google);
        game.Run(1);
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Run(6);
        // The click works only if the window is still there after the restart. It must end the old
        // login as canceled, and a new one must then be able to finish.
        game.Click("cancelButton");
        Assert.True(abandoned.IsCanceled);

        var linking = Connect.ReLogin(ProviderType.Google);
        MakeAccount(game);
        Assert.Equal(LinkResult.Linked, game.Await(linking));
    }

    (long Id, string Key) LinkNewGame(string player, string button = "loginGoogleButton")
    {
        using var game = players.Start(player);
        Choose(game, "guestLogin");
        OpenSettings(game);
        game.Click(button);
        string key = MakeAccount(game);
        game.See("loginAlreadyButton");
        // The id is read before the using statement disposes the game, while Connect still belongs
        // to it.
        return (Connect.UserId, key);
    }

    /// <summary>
    /// Asks the running game, so it has to be called before that game is disposed. Being in the
    /// menu is checked too, since an id alone does not show that the player got in.
    /// </summary>
    static void AssertPlays(long id)
    {
        Assert.True(TheGame.GetClass<MainPresenter>().IsShown);
        Assert.Equal(id, Connect.UserId);
    }
}
