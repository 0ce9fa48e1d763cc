/*
 * Drives a whole server from outside and checks who is let in, what is refused and when an
 * admission ends. A test goes in by two doors: Call posts HTTP requests, by which SignIn and Merge
 * work, and RawClient opens a back such as "game" and asks commands of it. SignIn yields the
 * player's id and an authorization, and that string is what both doors then take. Ask gives
 * "commit" or "rollback", or null where the tests expect no answer at all. Every test makes and
 * disposes its own Joined, and reaches into the server's stores only to prepare or inspect what no
 * client could.
 */
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match.Commands;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Network.Fronts;
using Quillfen.Network.Http;
using Server.Accounts;
using Server.Content;
using Server.Host;
using Server.Matches;
using Server.Players;

namespace Tests;

/// <summary>Who gets in, for how long, and what becomes of nonsense.</summary>
public class AccessTests
{
    /// <summary>
    /// Serves as a probe that a back still works, and as the first command on a fresh back, before
    /// a test looks at the player or merges games. A seat in a match rolls it back, the "game" back
    /// commits it.
    /// </summary>
    const string anyCommand = "xserver.game_start";

    [Fact]
    public void The_key_of_a_seat_opens_that_seat_and_nothing_else()
    {
        using var game = new Joined();
        MatchPlayer first = new(game, 1001), second = new(game, 1002);
        first.Find();
        second.Find();
        // The key comes from the message that the second player has just received, so both must be
        // searching before this line. The first player sends no start of his own.
        second.Send(new StartMatchCommand { key = second.Last<OnFindEnemyCommand>().data.key });
        var match = second.Last<OnMatchCreatedCommand>().data;
        // The proof is made of the player's id and the match key. Both players of a match thus
        // have different proofs, although the key is the same.
        string own = RawClient.ProofOf(second.Id, match.matchKey);

        // One thing is wrong at a time: the right match key with the other player's id, then a
        // made-up proof, then the right proof at two backs that it is not for. The last two try it
        // as the authorization of HTTP calls.
        var thief = new RawClient(game.Server);
        Assert.Null(thief.Open(match.backend.id, RawClient.ProofOf(first.Id, match.matchKey)));
        Assert.Null(thief.Open(match.backend.id, $"key of {second.Id}"));
        Assert.Null(thief.Open("game", own));
        Assert.Null(thief.Open("lobby-99", own));
        Assert.Equal("refused", (string?)Merge(game, own, Guest("thief"))["code"]);
        // Escaped, because a proof may hold characters that mean something else in a query.
        Assert.Equal(403, Call(game, $"/social/payment/info?request_auth={Uri.EscapeDataString(own)}", "").Status);

        // The same client now gets in with the right proof, so the refusals above came from the
        // proofs and the backs. Inside, the seat answers a ping but still rolls back a command
        // that belongs to the game.
        var seat = thief.Open(match.backend.id, own)!;
        Assert.Equal(("commit", "rollback"), (thief.Ask(seat, "xserver.ping"), thief.Ask(seat, anyCommand)));
    }

    /// <summary>
    /// With false the searcher stays alone in the queue. With true somebody comes with whom he
    /// could be paired, had his search not ended with the practice.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_searcher_who_begins_to_practise_gets_no_second_match(bool comesAnother)
    {
        using var game = new Joined();
        MatchPlayer cheater = new(game, 1001), other = new(game, 1002);
        cheater.Find();
        cheater.Send(new StartPracticeCommand { usedDeck = "0" });
        var practice = game.Server.Get<Matches>().Of(cheater.Id);
        Assert.NotNull(practice);
        if (comesAnother) other.Find();
        game.Run(5);
        // Compares the match object itself, so a second match in place of the first fails here
        // even if it looks alike.
        Assert.Same(practice, game.Server.Get<Matches>().Of(cheater.Id));
    }

    [Fact]
    public void Providers_share_no_names_and_the_fake_network_is_for_developers()
    {
        using var game = new Joined();
        // The same login is refused here and accepted further down. Only the developer mode
        // differs.
        Assert.Null(SignIn(game, Fake("ann")));
        game.Server.Get<DeveloperMode>().IsOn = true;
        // With the mode on, a login without a name is still refused.
        Assert.Null(SignIn(game, Fake(null)));

        // As earlier versions have kept them.
        var accounts = game.Server.Get<AccountStore>();
        // The store is visited directly, to have accounts under a name with its provider and under
        // a bare device id. The sign-ins below must find these two and make no new ones.
        long ann = accounts.Visit(["FakeSN:ann"]).Id.Value, guest = accounts.Visit(["0a:1b"]).Id.Value;
        Assert.Equal((ann, guest), (SignIn(game, Fake("ann"))!.Player, SignIn(game, Guest("0a:1b"))!.Player));
        // A guest may choose his device id freely, so he can spell another provider's name in it.
        // He must get neither ann's account nor, with "Guest:" written in front, the account of
        // the first pretender: three names, three players.
        long pretender = SignIn(game, Guest("FakeSN:ann"))!.Player;
        Assert.Distinct([ann, pretender, SignIn(game, Guest("Guest:FakeSN:ann"))!.Player]);
    }

    [Fact]
    public void A_new_account_begins_no_second_game_on_a_device_that_has_one()
    {
        using var game = new Joined();
        long guest = SignIn(game, Guest("ann"))!.Player;
        var accounts = game.Server.Get<PracticeAccounts>();
        long first = accounts.Find(accounts.Create())!.Value, second = accounts.Find(accounts.Create())!.Value;
        // The first account has no game yet. One of the two devices that it names, "ann", has the
        // guest's, so it continues that one.
        Assert.Equal(guest, Enter(first, "new,ann"));
        // The device "bob" has no game so far, so the second account gets one of its own.
        Assert.NotEqual(guest, Enter(second, "bob"));
        // Kept to show below that this sign-in ends once the first account enters on the same
        // device.
        string unplayed = SignIn(game, Guest("bob"))!.Authorization;

        // The device follows its player. The account that was linked there meanwhile may be somebody else's.
        Assert.Equal(guest, Enter(first, "bob"));
        Assert.Equal(guest, SignIn(game, Guest("bob"))!.Player);
        Assert.Null(game.Server.Get<Sessions>().FindSignIn(unplayed));
        // Without any device the second account still does not come to the guest's game.
        Assert.NotEqual(guest, Enter(second, ""));

        long Enter(long account, string devices)
        {
            // A code is issued for every sign-in, and the devices are one string divided by
            // commas. An empty string names none.
            var login = new JObject { ["provider"] = (int)ProviderType.Google, ["code"] = accounts.IssueCode(account), ["device_id"] = devices };
            return SignIn(game, login)!.Player;
        }
    }

    [Fact]
    public void Upgrades_and_decks_take_nothing_that_a_cheater_makes_up()
    {
        using var game = new Joined();
        var cheater = new RawClient(game.Server);
        var back = cheater.Open("game", SignIn(game, Guest("ann"))!.Authorization)!;
        // The command goes first, since the next line needs exactly one client with a player.
        cheater.Ask(back, anyCommand);
        var player = game.Server.Get<Clients>().All.Single().Player;
        var cards = game.Server.Get<CardStore>();
        // The highest level that a common card can be raised to, taken from the price table, so
        // the test follows the content.
        int lastLevel = game.Server.Get<GameContent>().Record<CardLevelPriceData>("card_prices").levelUps[CardRarityEnum.Common].Keys.Max();
        game.Server.Get<WalletStore>().Add(player, CurrencyTypeEnum.Soft, 1_000_000);
        // Archer stands one level below the last, with copies and coins in plenty, so that neither
        // can be the reason for a refusal. Rocket has the copies too, but is at level 0 and not
        // open.
        cards.Save(player, new("archer", lastLevel - 1, 100_000, IsOpen: true));
        cards.Save(player, new("rocket", 0, 100_000, IsOpen: false));
        // The name goes into the JSON as it is written, so that a test can pass null, a number or
        // an array as well as a quoted string.
        string? Upgrade(string name) => cheater.Ask(back, "xserver.card_levelup", $$"""{"name": {{name}}}""");
        // The first card and fifteen nulls make sixteen places. "null, null" as the first card
        // therefore makes seventeen, one too many.
        string? SaveDeck(string ident, string name, string first) => cheater.Ask(back, "xserver.save_deck",
            $$"""{"ident": {{ident}}, "name": {{name}}, "cards": [{{first}}{{string.Concat(Enumerable.Repeat(", null", 15))}}]}""");

        Assert.All(["null", "7", "[]", "''", "'rocket'", "'nexus'", "'drum'", "'archer|x'"], name => Assert.Equal("rollback", Upgrade(name)));
        // The order counts: the first upgrade takes archer to his last level, and only then is the
        // second one refused.
        Assert.Equal(("commit", "rollback"), (Upgrade("'archer|1'"), Upgrade("'archer'")));
        Assert.Equal(lastLevel, cards.Get(player, "archer").Level);

        // Nothing, a number below zero, one without a deck, and one that is too big for an int.
        Assert.All(["null", "'-1'", "'5'", "'99999999999'"], ident => Assert.Equal("rollback", SaveDeck(ident, "''", "'archer'")));
        Assert.All(["null", "{}", $"'{new string('x', 31)}'"], name => Assert.Equal("rollback", SaveDeck("'0'", name, "'archer'")));
        Assert.All(["'archer|9'", "'nexus'", "'rocket'", "{}", "null, null"], card => Assert.Equal("rollback", SaveDeck("'0'", "''", card)));
        Assert.Equal("rollback", cheater.Ask(back, "xserver.save_deck", """{"ident": "0", "name": "", "cards": null}"""));
        // The longest name that passes has 30 characters, one fewer than the name refused above.
        // It also shows that one card and fifteen empty places are a valid deck.
        Assert.Equal("commit", SaveDeck("'0'", $"'{new string('x', 30)}'", "'archer'"));
    }

    [Fact]
    public void An_ousted_session_works_no_more()
    {
        using var game = new Joined();
        string older = SignIn(game, Guest("ann"))!.Authorization;
        var ousted = new RawClient(game.Server);
        var back = ousted.Open("game", older)!;
        // The same guest signs in again and opens the game from another client, which ends the
        // older session.
        Assert.NotNull(new RawClient(game.Server).Open("game", SignIn(game, Guest("ann"))!.Authorization));

        // The ousted client has heard this one message and no other. After it neither the open
        // back nor the old authorization is of use.
        Assert.Equal("xclient.go_away", Assert.Single(ousted.Heard).cmd_id);
        Assert.Null(ousted.Ask(back, anyCommand));
        Assert.Null(ousted.Open("game", older));
    }

    [Fact]
    public void A_session_lasts_as_long_as_its_connection()
    {
        using var game = new Joined();
        string authorization = SignIn(game, Guest("ann"))!.Authorization;
        var client = new RawClient(game.Server);
        var back = client.Open("game", authorization)!;
        // A minute more than a session lives without a connection, so one such wait is enough to
        // end it.
        var longTime = Sessions.Life + TimeSpan.FromMinutes(1);
        int Use() => Call(game, $"/social/payment/info?request_auth={authorization}", "").Status;

        game.Pass(longTime);
        Assert.Equal(200, Use());
        // The connection is still open during this second wait. A minute after it closes the
        // session works, though its last use was longer ago than its life: the time counts from
        // the end of the connection. The next long wait, without one, ends it.
        game.Pass(longTime);
        back.Send(new FrontDisconnectMessage());
        game.Pass(TimeSpan.FromMinutes(1));
        Assert.Equal(200, Use());
        game.Pass(longTime);
        Assert.Equal(403, Use());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_sessions_of_a_game_that_is_given_up_end(bool keepsOwn)
    {
        using var game = new Joined();
        SignedInAs own = SignIn(game, Guest("ann"))!, other = SignIn(game, Guest("bob"))!;
        // It is always ann who asks for the merge, and the case decides whose game stays. With
        // true bob loses his and is told to go away. With false ann loses her own and is told
        // nothing.
        var (kept, lost) = keepsOwn ? (own, other) : (other, own);
        RawClient keeper = new(game.Server), loser = new(game.Server);
        var keptBack = keeper.Open("game", kept.Authorization)!;
        var lostBack = loser.Open("game", lost.Authorization)!;
        // Both backs must work before the merge, so that the silence of one afterwards is the
        // merge's doing.
        Assert.Equal(("commit", "commit"), (keeper.Ask(keptBack, anyCommand), loser.Ask(lostBack, anyCommand)));

        Merge(game, own.Authorization, Guest("bob"), kept.Player);
        Assert.Equal(("commit", null), (keeper.Ask(keptBack, anyCommand), loser.Ask(lostBack, anyCommand)));
        Assert.Null(new RawClient(game.Server).Open("game", lost.Authorization));
        // Who has asked for it restarts by himself.
        Assert.Equal(keepsOwn, loser.Heard.Exists(message => message.cmd_id == "xclient.go_away"));
    }

    [Fact]
    public void Who_chooses_between_two_games_gives_up_none_that_he_was_not_shown()
    {
        using var game = new Joined();
        SignedInAs ann = Enter("ann"), bob = Enter("bob"), cid = Enter("cid");
        // Without a choice the merge only reports the conflict: the games to choose from, by
        // player id, and a ticket that stands for bob's login.
        var conflict = Merge(game, ann.Authorization, Guest("bob"));
        Assert.NotNull(conflict["userlist"]![$"{bob.Player}"]);
        // On another computer bob's login comes to another game before ann has chosen.
        Assert.Equal("success", (string?)Merge(game, cid.Authorization, Guest("bob"), cid.Player)["merge_result"]);

        // Ann was shown bob's game, but his login now leads to cid's. Her choice would give up
        // cid's game, so the ticket is refused, and cid's sign-in still finds its player.
        Assert.Equal("refused", (string?)Merge(game, ann.Authorization, conflict["auth_params"]!, ann.Player)["code"]);
        Assert.Equal(cid.Player, SignIn(game, Guest("cid"))!.Player);

        SignedInAs Enter(string device)
        {
            var player = SignIn(game, Guest(device))!;
            var client = new RawClient(game.Server);
            Assert.Equal("commit", client.Ask(client.Open("game", player.Authorization)!, anyCommand));
            return player;
        }
    }

    [Fact]
    public void A_back_that_was_left_is_silent_until_it_is_opened_again()
    {
        using var game = new Joined();
        string authorization = SignIn(game, Guest("ann"))!.Authorization;
        var client = new RawClient(game.Server);
        // Client and authorization stay the same over the rounds, so anything left behind by one
        // round would show in the next.
        for (int time = 0; time < 10; time++)
        {
            var back = client.Open("game", authorization)!;
            Assert.Equal("commit", client.Ask(back, anyCommand));
            back.Send(new FrontDisconnectMessage());
            Assert.Null(client.Ask(back, anyCommand));
            Assert.Empty(game.Server.Get<Clients>().All);
        }
    }

    /// <summary>
    /// Wrong types, a number beyond the range of int, a root that is no object, a parameter given
    /// twice with one name escaped, and a list with nothing in it.
    /// </summary>
    [Theory]
    [InlineData("/v3/auth", """{"provider": "x"}""")]
    [InlineData("/v3/auth", """{"provider": 1e30}""")]
    [InlineData("/v3/auth", """{"provider": [10], "device_id": {}}""")]
    [InlineData("/v3/auth", "[]")]
    [InlineData("/social/payment/info?request_auth=a&request_%61uth=b", "")]
    [InlineData("/event", "[null]")]
    public void A_call_with_nonsense_is_refused(string path, string body)
    {
        using var game = new Joined();
        var answer = Call(game, path, body);
        // A 400 may come without JSON, so the body is only parsed for another status. Then it has
        // to name an error.
        Assert.True(answer.Status == 400 || JObject.Parse(answer.Body!.AsText()).ContainsKey("error"));
    }

    [Theory]
    [InlineData("xserver.start_mission", """{"mission_id": null, "used_deck": "0"}""")]
    [InlineData("xserver.save_flag", """{"ident": "seen", "section": "tips", "value": "x"}""")]
    [InlineData("xserver.find_enemy", """{"used_deck": {"0": 1}}""")]
    [InlineData("xserver.game_start", "5")]
    public void A_command_with_nonsense_is_refused(string command, string args)
    {
        using var game = new Joined();
        var client = new RawClient(game.Server);
        var back = client.Open("game", SignIn(game, Guest("ann"))!.Authorization)!;
        // The game is started properly first, so the rollback that follows is for the arguments.
        client.Ask(back, anyCommand);
        Assert.Equal("rollback", client.Ask(back, command, args));
        game.Run(); // Fails when the server has rolled back for a failure of its own.
    }

    static JObject Fake(string? name) => new() { ["provider"] = (int)ProviderType.FakeSN, ["uid"] = name };

    static JObject Guest(string device)
    {
        var login = new JObject { ["device_id"] = device, ["guest_name"] = "Guest" };
        // The signature is made from the login as it stands here, with device and name only. The
        // provider is added afterwards, so keep this order.
        login["sig"] = GuestProviderMixin.CalculateSignature(login, KinlaySettings.Config?.Guest.ClientToken);
        login["provider"] = (int)ProviderType.Guest;
        return login;
    }

    /// <summary>Null when it is refused.</summary>
    static SignedInAs? SignIn(Joined game, JObject login) =>
        JObject.Parse(Call(game, "/v3/auth", $"{login}").Body!.AsText())["social"] is { } social
            ? new((long)social["user"]!["id"]!, (string)social["auth"]!["request_auth"]!)
            : null;

    /// <param name="login">Or the ticket that stands for it.</param>
    static JObject Merge(Joined game, string authorization, JToken login, long? kept = null)
    {
        // A login is wrapped in an array, while a ticket from an earlier conflict goes as it came.
        // Without a kept player "mainacc" is null, which asks for no choice yet.
        var proof = login["ticket"] == null ? new JArray(login) : login;
        var call = new JObject { ["request_auth"] = authorization, ["auth_params"] = proof, ["mainacc"] = kept };
        return JObject.Parse(Call(game, "/social/merge", $"{call}").Body!.AsText());
    }

    /// <summary>
    /// Always a POST, also where the body is empty. The host is only there to make the address
    /// complete.
    /// </summary>
    static HttpResponse Call(Joined game, string path, string body) =>
        game.Server.Answer(new(HttpMethod.Post, new($"http://localhost{path}"), HttpBody.Text(body)));

    sealed record SignedInAs(long Player, string Authorization);
}
