/*
 * Checks the leaderboard popup against rivals rated directly on the server. Rows are compared by
 * their object names, which carry the place, so one comparison covers both number and order. The
 * tests also follow a row to its player's profile and change leagues faster than replies can
 * arrive.
 */
using Halden.Progression.Rating;
using Halden.Ui.Views;
using Server.Host;

namespace Tests;

public sealed class RatingPopupTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("rating");

    public void Dispose() => folder.Delete(recursive: true);

    static string[] Rows(HeadlessGame game) =>
        [.. game.See("RatingPopupView").GetBelow<PlayerListItemView>().Select(row => row.Object.Name)];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5000)]
    public void The_player_sees_the_first_hundred_and_himself_at_his_true_place(int players)
    {
        using var game = SignedIn.EnterMenu(folder);
        game.Server!.Get<Turns>().Run(() =>
        {
            // Ratings run from 1 to 99, so the lowest rival still stands above the untouched
            // player, who is expected last.
            for (int rival = 1; rival < players; rival++) game.Players().Rate(900_000 + rival, 1 + rival % 99);
        });
        game.OpenLeaderboard();

        // Union drops a repeated place: 2 players give places 1 and 2, while 5000 give 1 to 100
        // and then 5000.
        var places = Enumerable.Range(1, Math.Min(players, 100)).Union([players]);
        Assert.Equal(places.Select(place => $"place_{place}"), Rows(game));
        Assert.Equal(players > 4, game.Has("scrollSlider"));
        Assert.False(game.Has($"place_{players}/roleLabel"));
        Assert.False(game.Has("noItemsContainer"));
        Assert.False(game.Has("lastTopLeagueContainer"));
        game.Click($"place_{players}");
        game.Run(.5);
        Assert.True(game.Has("ProfileView/nickNameButton"));
    }

    [Fact]
    public void After_quick_choices_the_last_league_is_shown_and_its_rows_lead_to_their_players()
    {
        using var game = SignedIn.EnterMenu(folder);
        foreach (int rating in (int[])[110, 120, 130, 260, 270]) game.Players().Rate(900_000 + rating, rating);
        game.OpenLeaderboard();
        game.Click("chooseLeagueButton");
        game.Click("league_tin");
        game.Run(.2);
        Assert.Empty(Rows(game));
        Assert.True(game.Has("noItemsContainer"));

        // No time runs between the choices, so their replies overlap. Cork would show three rows;
        // the last choice, felt, must win with its two.
        foreach (string league in (string[])["felt", "cork", "paper", "felt"]) game.Get<RatingPopupPresenter>().OnLeagueSelected(league);
        game.Run(.5);
        Assert.Equal("Felt League", game.Read("leagueNameLabel"));
        Assert.Equal(["place_1", "place_2"], Rows(game));
        game.Click("place_2");
        game.Run(.5);
        // The rating 270 takes first place, which leaves 260 for the second row.
        Assert.Equal("260", game.Read("characterRating"));

        // A reply that comes after the popup has closed troubles nobody.
        game.PressEscape();
        game.Get<RatingPopupPresenter>().OnLeagueSelected("cork");
        game.PressEscape();
        Assert.False(game.Has("RatingPopupView"));
    }
}
