using Engine;
using Halden.App;
using Halden.App.States;
using Halden.SignIn;
using Halden.SignIn.MergeAccounts;
using Halden.Ui.Main;
using Halden.Ui.Settings;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;

namespace Tests;

/// <summary>A player links a second kind of account, that of the network which developers pretend to have.</summary>
public sealed class MergeTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("merge");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void A_linked_account_leads_to_the_same_game_from_another_device()
    {
        long id;
        using (var game = Start("old computer", "ann"))
        {
            SignIn(game, "guestLogin");
            id = Connect.UserId;
            Link(game);
            Assert.Equal((ProviderType.FakeSN, id), (Connect.GetChosenProvider(), Connect.UserId));
        }
        using (var game = Start("new computer", "ann"))
        {
            SignIn(game, "fakeSnLogin"); // Nothing was played here, so there is nothing to choose.
            Assert.Equal(id, Connect.UserId);
        }
        using (var game = Start("new computer", "ann"))
        {
            Assert.Equal(id, Connect.UserId);
            // Refused once, he is who he was.
            game.ExpectErrors("Error while requesting auth", "Authentication failed", "Connect to kinlay failed");
            int refusals = 1;
            game.Link.Trouble = request => request.Uri.AbsolutePath == "/v3/auth" && refusals-- > 0 ? new(request, 503) : null;
            game.Restart();
            Assert.Equal((ProviderType.FakeSN, id), (Connect.GetChosenProvider(), Connect.UserId));
        }
    }

    /// <param name="status">Comes in place of the server's answer to his choice: 0 when that is lost, 504 from a gateway.</param>
    [Theory, InlineData("first"), InlineData("second"), InlineData("first", 0), InlineData("second", 0), InlineData("second", 504)]
    public void Of_two_games_the_player_keeps_one(string kept, int? status = null)
    {
        long first, second;
        using (var game = Start("one", "ann"))
        {
            SignIn(game, "guestLogin");
            Link(game);
            first = Connect.UserId;
        }
        using (var game = Start("two", "ann"))
        {
            SignIn(game, "guestLogin");
            second = Connect.UserId;
            var linking = Connect.ReLogin(ProviderType.FakeSN);
            linking.Forget();
            game.Run(1);
            if (status != null)
            {
                game.ExpectErrors("The link is not confirmed");
                game.Link.Trouble = request =>
                {
                    if (request.Uri.AbsolutePath != "/social/merge") return null;
                    game.Server!.Answer(request);
                    return new(request, status.Value);
                };
            }
            game.Click(kept);
            game.RoundTrip = 1;
            game.Click("chooseBtn");
            game.Click(kept == "first" ? "second" : "first"); // Too late: the window goes on showing the choice.
            Assert.Equal(1, game.See(kept).GetBelow<Group>().First().Alpha);
            game.RoundTrip = 0;
            game.Run(6);
            game.Link.Trouble = null;
            if (status != null && kept == "first") linking = Connect.ReLogin(ProviderType.FakeSN); // He was told to try again.
            Assert.Equal(LinkResult.Linked, game.Await(linking));
            Assert.True(TheGame.GetClass<MainPresenter>().IsShown);
            Assert.False(TheGame.GetClass<MergeAccountsPresenter>().IsShown);
            // The one that plays stands first.
            Assert.Equal(kept == "first" ? second : first, Connect.UserId);
        }
        using (var game = Start("one", "ann")) Assert.Equal(kept == "first" ? second : first, Connect.UserId);
    }

    [Fact]
    public void A_merge_that_fails_or_is_left_changes_nothing()
    {
        using (var other = Start("one", "ann"))
        {
            SignIn(other, "guestLogin");
            Link(other);
        }
        using var game = Start("two", "ann");
        SignIn(game, "guestLogin");
        long id = Connect.UserId;

        game.Link.Trouble = request =>
            request.Uri.AbsolutePath != "/social/merge" || !JObject.Parse(request.Body!.AsText()).ContainsKey("mainacc") ? null : new(request, 500);
        game.ExpectErrors("The link is not confirmed", "Failed merge");
        var failed = Connect.ReLogin(ProviderType.FakeSN);
        game.Run(1);
        game.Click("second");
        game.Click("chooseBtn");
        game.Run(1);
        Assert.True(failed.IsCompletedSuccessfully);
        Assert.Equal((ProviderType.Guest, id), (Connect.GetChosenProvider(), Connect.UserId));

        // The answer to the choice is that the player has to choose.
        game.Link.Trouble = request =>
        {
            if (request.Uri.AbsolutePath != "/social/merge") return null;
            var question = JObject.Parse(request.Body!.AsText());
            question.Remove("mainacc");
            return game.Server!.Answer(new(request.Method, request.Uri, HttpBody.Json($"{question}")));
        };
        failed = Connect.ReLogin(ProviderType.FakeSN);
        game.Run(1);
        game.Click("second");
        game.Click("chooseBtn");
        Assert.Equal(LinkResult.Failed, game.Await(failed));
        Assert.Equal((ProviderType.Guest, id), (Connect.GetChosenProvider(), Connect.UserId));

        game.Link.Trouble = request => new(request, 200, HttpBody.Text("<html>Log in to the hotel's network</html>"));
        Assert.Equal(LinkResult.Failed, game.Await(Connect.ReLogin(ProviderType.FakeSN)));

        game.Link.Trouble = null;
        var left = Connect.ReLogin(ProviderType.FakeSN);
        game.Run(1);
        Assert.True(TheGame.GetClass<MergeAccountsPresenter>().IsShown);
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Run(6);
        Assert.True(left.IsCanceled);
        Assert.Equal((ProviderType.Guest, id), (Connect.GetChosenProvider(), Connect.UserId));
    }

    [Fact]
    public void A_player_whose_kind_of_account_is_gone_is_a_guest_and_can_link_again()
    {
        using (var linked = Start("one", "ann"))
        {
            SignIn(linked, "guestLogin");
            Link(linked);
        }
        using var game = Start("one", friend: "");
        PracticePlayers.OpenSettings(game);
        game.See("loginGoogleButton");
    }

    static KinlayConnect Connect => TheGame.GetClass<KinlayConnect>();

    HeadlessGame Start(string player, string friend)
    {
        var game = new HeadlessGame(player: new(Path.Combine(folder.FullName, player)), server: Path.Combine(folder.FullName, "server"));
        game.ExpectErrors("Cannot create gateway with type FakeSN"); // That provider has none.
        game.Develop();
        TheGame.GetClass<GameSettings>().fakeSnId = friend;
        game.App.Begin();
        game.Run(5);
        return game;
    }

    static void SignIn(HeadlessGame game, string button)
    {
        game.Click("neutralButton");
        game.Run(1);
        game.Click(button);
        game.Run(5);
        Assert.True(TheGame.GetClass<MainPresenter>().IsShown);
    }

    static void Link(HeadlessGame game)
    {
        TheGame.GetClass<SettingsPresenter>().LoadAndShowWindow(default).Forget();
        game.Run(1);
        game.Click("loginFakeSNButton");
        game.Run(1);
        game.Click("loginAlreadyButton");
    }
}
