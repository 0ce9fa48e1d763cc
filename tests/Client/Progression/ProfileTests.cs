/*
 * Drives the profile window in a headless game, from the player's own profile to that of a rival
 * whose record is planted on the server. The tests click and type as a player would, but call
 * controllers and presenters directly where they need a chosen id, a made-up model or a reply at a
 * chosen moment. What they check is read from the window, the client's services and the server's
 * player records. A temporary folder holds the saved state, so a second game started on it shows
 * what was kept.
 */
using Engine;
using Halden.Combat.Biomes;
using Halden.Common;
using Halden.Data.Decks;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Progression.Profile;
using Halden.Ui.Kit;
using Halden.Ui.Views;

namespace Tests;

public sealed class ProfileTests : IDisposable
{
    const long rival = 900_001;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("profile");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Reads the value of the input field itself, which shows the name on a rival's profile as well
    /// as on one's own.
    /// </summary>
    static string ShownName(HeadlessGame game) => game.See("nickNameInputField").Get<TextBox>()!.Field.Value;

    static void OpenOwn(HeadlessGame game)
    {
        game.Click("TopBarView/auto");
        game.Run(.5);
    }

    /// <summary>
    /// Fetches the model by id first and then hands it to the presenter, so a profile can be opened
    /// without a button that leads to it.
    /// </summary>
    static void Open(HeadlessGame game, PlayerId id)
    {
        var model = game.Await(game.Get<UserController>().GetUserInfo(id, default))!;
        game.Await(game.Get<ProfilePresenter>().LoadAndShowWindow(model, default));
        game.Run(.5);
    }

    [Fact]
    public void A_new_player_chooses_name_and_landscape_and_keeps_them()
    {
        using (var game = SignedIn.EnterMenu(folder))
        {
            OpenOwn(game);
            Assert.False(game.Has("pvpProfileDeckView") || game.Has("pveProfileDeckView"));
            // The locked landscape is tried twice, by a click and then by a direct call to the
            // controller, so the refusal does not rest on the button alone. Forest must still be
            // selected after both.
            game.Click("biome_biome_winter");
            game.Run(.2);
            game.ExpectErrors("The biome 'biome_winter' is not open");
            game.Await(game.Get<BiomeController>().ChangeBiome("biome_winter", default));
            Assert.True(game.Has("biome_biome_forest/selectedContainer"));

            (string Typed, EditCommand End, string Kept)[] edits =
            [
                ("Wilhelmina Wickworth the Third", EditCommand.Enter, "Wilhelmina Wickworth"),
                ("  Oswin ", EditCommand.Enter, "Oswin"),
                ("   ", EditCommand.Enter, "Oswin"),
                ("\u200B\u200D", EditCommand.Enter, "Oswin"),
                ("Mirabel", EditCommand.Escape, "Oswin"),
            ];
            // The cases build on each other: "Oswin" from the second is what the later ones must
            // leave in place. The first is cut to 20 characters, spaces around a name are trimmed,
            // a name of blanks or zero-width characters is refused, and Escape drops the typed
            // text.
            foreach (var (typed, end, kept) in edits)
            {
                game.Click("nickNameButton");
                game.Get<Keyboard>().Type(typed);
                game.Get<Keyboard>().Edit(end);
                game.Run(.2);
                Assert.Equal((kept, kept), (ShownName(game), game.Players().Get(game.Self()).Nickname));
            }

            game.Click("nickNameButton");
            game.Get<Keyboard>().Type("Bram");
            // No Enter is sent here. "Bram" is expected after the restart, so closing the window
            // has to keep a name still being edited.
            game.Click("ProfileView/closeButton");
            game.Reach(450);
            OpenOwn(game);
            game.Click("biome_biome_winter");
            game.Run(.2);
            Assert.True(game.Has("biome_biome_winter/selectedContainer"));
        }
        // The first game is disposed by now, so the name and landscape can come only from what was
        // saved in the folder.
        using var again = SignedIn.Start(folder);
        again.Run(5);
        Assert.Equal("Bram", again.Get<UserController>().Nickname);
        Assert.Equal("biome_winter", again.Get<BiomeService>().GetActiveBiome().BiomeId);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Another_players_deck_shows_his_levels_and_is_copied_unless_a_card_is_locked(bool hasLockedCard)
    {
        using var game = SignedIn.EnterMenu(folder);
        CardId[] own = [.. game.Get<DeckService>().GetActiveDeck().Cards];
        // The order is reversed and levels run from 2 to 8, so a copied deck differs from the
        // player's own. Place 0 gets level 2, place 6 gets 8 and place 7 starts again at 2. Place
        // 5 gets 7, the level the locked card also takes.
        CardId[] his = [.. own.Reverse().Select((card, place) => new CardId(card.Value, 2 + place % 7))];
        if (hasLockedCard) his[5] = new("kettle", 7);
        game.Players().Rate(rival, 1486);
        var player = game.Players().Get(rival);
        player.Level = 12;
        player.LastDeckPvP = his;
        game.Players().Save(player);

        Open(game, rival);
        Assert.Equal(("Rival 900001", "12", "1486", "Brass League"),
            (ShownName(game), game.Read("characterLevel"), game.Read("characterRating"), game.Read("characterLeagueName")));
        var shown = game.See("pvpProfileDeckView").GetBelow<BaseCardView>();
        Assert.Equal(his.Select(card => $"{card} {card.Level}"), shown.Select(view => $"{view.Card!.Id} {view.levelLabel.Value}"));
        Assert.False(game.Has("nickNameButton"));
        game.Click("biome_biome_winter");
        Assert.True(game.Has("biome_biome_forest/selectedContainer"));

        game.Click("pvpProfileDeckView/copyDeckButton");
        game.Run(1);
        // A locked card leads to a hint and no copy window; otherwise the copy window opens and
        // waits for the replace button.
        Assert.Equal((hasLockedCard, !hasLockedCard), (game.Has("HintView"), game.Has("CopyDeckView")));
        if (!hasLockedCard) game.Click("replaceButton");
        game.Run(.5);
        Assert.Equal(hasLockedCard ? own : his, game.Get<DeckService>().GetActiveDeck().Cards);
        game.AssertMirrorsServer();
    }

    [Fact]
    public void The_statistics_are_those_of_the_player_who_was_asked_for()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("Unhandled message: xclient.user_stat");
        var deck = game.Get<DeckService>().GetActiveDeck().Cards;
        var model = new UserProfileModel(game.Self(), "Oswin", "paper", 1, 0, [], deck, "biome_forest", []);
        // Not awaited yet, because the statistics arrive in the simulated message below. The
        // rival's record comes first there, so the right numbers appear only if the record is
        // chosen by user id.
        var opening = game.Get<ProfilePresenter>().LoadAndShowWindow(model, default);
        UserStat[] records = [new() { userId = rival, pveCompletedMaps = 6 }, new() { userId = game.Self(), pveCompletedMaps = 2, pvpStarsTotal = 1005 }];
        game.Get<QvCommandServer>().SimulateCommand(new OnUserStatCommand { data = records });
        game.Await(opening);
        Assert.Equal(("2", "1 005"), (game.Read("maxSurvivalLevel"), game.Read("survivalStars")));
    }

    [Fact]
    public void A_profile_that_cannot_be_filled_says_so_and_leaves_nothing_behind()
    {
        using var game = SignedIn.EnterMenu(folder);
        // The deck is empty, unlike the one in the statistics test.
        var nobody = new UserProfileModel(rival, "Nobody", "paper", 1, 0, [], [], "biome_forest", []);
        Assert.Throws<InvalidDataException>(() => game.Await(game.Get<ProfilePresenter>().LoadAndShowWindow(nobody, default)));
        Assert.True(game.Has("HintView"));
        // Inactive objects are searched too, so a half-built window that was merely hidden would
        // fail here.
        Assert.Empty(game.Root.GetBelow<ProfileView>(inactive: true));

        OpenOwn(game);
        Assert.True(game.Has("ProfileView"));
    }
}
