/*
 * Follows a rewarded film through the client and the server inside one HeadlessGame. The server
 * opens a request and sends its number, the client shows the film in the ads popup and reports
 * that number back, and the server then runs the reward callback. Some tests click through a real
 * chest, while others use Request, Watch and Report to take these steps one at a time. EnterMenu
 * has to run first, since it fills the game field that the properties and helpers read.
 */
using Engine;
using Halden.App.States;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Services.Ads;
using Halden.Services.Ads.Practice;
using Halden.Ui;
using Server.Films;
using Server.Host;
using Server.Players;

namespace Tests;

/// <summary>A film from the wish to the reward, with the chest's film as the feature that asks.</summary>
public sealed class FilmTests : IDisposable
{
    const string action = "chest_film";
    /// <summary>
    /// One second longer than the practice film, so that running this long takes a film past its
    /// end.
    /// </summary>
    const double film = PracticeFilms.Seconds + 1;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("films");
    HeadlessGame game = null!;
    /// <summary>
    /// Counts the onWatched callbacks of the requests made by Request. It belongs to the test and
    /// not to the game, so it keeps its value over a restart.
    /// </summary>
    int rewarded;

    public void Dispose() => folder.Delete(recursive: true);

    FilmRequests Films => game.Server!.Get<FilmRequests>();
    PlayerId Player => Get<UserController>().UserId;
    Client Connection => game.Server!.Get<Clients>().Find(Player)!;
    long Coins => Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);
    bool IsMusicOn => Get<Sounds>().Music.Volume > 0;

    [Fact]
    public void A_chest_gives_more_for_a_film_once()
    {
        using var running = EnterMenu();
        OpenChest();
        long coins = Coins;
        game.Click("adButton");
        game.Run(1);
        game.See("PracticeFilmView");
        // The music is silent while the film plays and must be back once it has ended, here and
        // after a failure or a cancelled wait.
        Assert.False(IsMusicOn);
        game.Run(film + 3);
        Assert.True(IsMusicOn);
        Assert.False(Get<AdsPopupPresenter>().IsShown);
        Assert.False(IsOffered());
        game.Click("resultsContainer/confirmButton");
        game.Run(2);
        Assert.Equal(coins + Balance.Of("films.chest_film.rewards[0]"), Coins);
        game.AssertMirrorsServer();
    }

    [Fact]
    public void A_film_that_fails_gives_nothing_and_is_offered_again()
    {
        using var running = EnterMenu();
        OpenChest();
        long coins = Coins;
        game.Click("adButton");
        game.Run(2);
        Get<PracticeFilms>().Fail(new(509, "No connection"));
        game.Run(film);
        Assert.True(IsMusicOn);
        Assert.Equal(coins, Coins);
        // A failed film does not use up one of the day's turns, so the same button can be clicked
        // again below.
        Assert.Equal(0, Films.CountToday(Player, action));

        game.Click("adButton");
        game.Run(film);
        Assert.Equal(coins + Balance.Of("films.chest_film.rewards[0]"), Coins);
        game.AssertMirrorsServer();
    }

    [Fact]
    public void Only_the_open_request_of_the_player_himself_is_rewarded()
    {
        using var running = EnterMenu();
        game.ExpectErrors("was not requested");
        // The second request takes the place of the first, whose number is worthless from then on.
        long replaced = Request(), open = Request();
        var stranger = game.Join(2002).Get<QvCommandServer>();
        // The stranger reports a number that is really open, but it was opened for another player,
        // so nothing is paid.
        game.Await(stranger.SendCommandAndForget(new AdShownCommand(open)));
        Report(replaced);
        Assert.Equal(0, rewarded);
        Report(open);
        // The first report uses the request up; the second finds none and adds neither a reward
        // nor a turn.
        Report(open);
        Assert.Equal(1, rewarded);
        Assert.Equal(1, Films.CountToday(Player, action));
    }

    [Fact]
    public void A_request_may_have_the_number_0()
    {
        using var running = EnterMenu();
        game.ExpectErrors("was not requested"); // By this server it was not.
        // Zero must pass as an ordinary number and not as a missing one: the film runs and the
        // client's wait ends in true, although the server knows no such request.
        var watching = Watch(0);
        game.Run(film);
        Assert.True(game.Await(watching));
    }

    [Fact]
    public void A_game_that_ends_in_the_middle_of_a_film_gets_nothing_and_loses_no_turn()
    {
        long id;
        // Leaving this block disposes the game two seconds into the film. The next one starts from
        // the same folder and so as the same player.
        using (EnterMenu())
        {
            id = Request();
            _ = Watch(id);
            game.Run(2);
        }
        using var again = SignedIn.Start(folder);
        game = again;
        game.Run(5);
        game.ExpectErrors("was not requested");
        Report(id);
        Assert.Equal(0, rewarded);
        Assert.Equal(0, Films.CountToday(Player, action));
    }

    [Fact]
    public void A_film_outlives_a_restart_but_its_request_does_not()
    {
        using var running = EnterMenu();
        var watching = Watch(Request());
        game.Run(1);
        Get<GlobalStateController>().Restart();
        game.Run(1);
        game.See("PracticeFilmView");
        game.Run(film + PracticeFilms.SecondsBetween);
        // The film itself plays on after the restart, but the wait that began before it ends in
        // false and no reward is given.
        Assert.False(game.Await(watching));
        Assert.True(IsMusicOn);
        Assert.Equal(0, rewarded);

        _ = Watch(Request());
        game.Run(film);
        Assert.Equal(1, rewarded);
    }

    [Fact]
    public void A_chests_key_is_good_for_its_player_and_for_one_film()
    {
        using var running = EnterMenu();
        game.ExpectErrors("No chest has the key");
        OpenChest();
        // The chest just opened has the key 1. A stranger's wish for it fails, and so does the
        // player's own once the film has been watched.
        var wish = new ShowChestAdCommand { key = 1 };
        Assert.False(game.Await(game.Join(2002).Get<QvCommandServer>().SendCommandWithTransaction(wish, default)));
        game.Click("adButton");
        game.Run(film);
        Assert.Equal(1, Films.CountToday(Player, action));
        Assert.False(game.Await(Get<QvCommandServer>().SendCommandWithTransaction(wish, default)));
    }

    [Fact]
    public void A_cancelled_wait_closes_the_popup_and_an_old_token_leaves_the_next_film_alone()
    {
        using var running = EnterMenu();
        using CancellationTokenSource cancelled = new(), old = new();
        var first = Watch(Request(), cancelled.Token);
        game.Run(1);
        cancelled.Cancel();
        // The wait ends at once and the popup closes with it, while the film needs its remaining
        // time before the music returns.
        Assert.True(first.IsCanceled);
        Assert.False(Get<AdsPopupPresenter>().IsShown);
        game.Run(film + PracticeFilms.SecondsBetween);
        Assert.True(IsMusicOn);
        Assert.Equal(0, rewarded);

        _ = Watch(Request(), old.Token);
        game.Run(film + PracticeFilms.SecondsBetween);
        _ = Watch(Request());
        // This token belongs to a film that has already been rewarded. Cancelling it must not
        // touch the wait that is running now, so both films count.
        old.Cancel();
        game.Run(film);
        Assert.Equal(2, rewarded);
    }

    [Theory]
    [InlineData(action, 2)]
    [InlineData("duel_film", 10)]
    public void The_films_of_a_day_are_limited(string limited, int most)
    {
        using var running = EnterMenu();
        for (int turn = 0; turn < most; turn++) Report(Request(limited));
        // One request beyond the limit: the wait ends in false, no window stays on top and a hint
        // is shown instead.
        Assert.False(game.Await(Watch(Request(limited))));
        Assert.Null(Get<PlatformWindows>().Top);
        game.See("HintView");
        Assert.Equal(most, rewarded);

        // The test's clock starts at midnight.
        game.MoveCalendar(TimeSpan.FromHours(3.9));
        Assert.False(Films.CanWatch(Player, limited));
        game.MoveCalendar(TimeSpan.FromHours(.2));
        Assert.True(Films.CanWatch(Player, limited));
    }

    HeadlessGame EnterMenu()
    {
        game = SignedIn.EnterMenu(folder);
        return game;
    }

    T Get<T>() where T : class => game.App.Scope.Get<T>();

    bool IsOffered() => game.Root.GetBelow<Button>().Any(button => button.Object.Name == "adButton");

    /// <summary>Opens a Jade Chest up to its results.</summary>
    void OpenChest()
    {
        var chest = new ItemData(RewardTypeEnum.Chest, 1) { item = "chest_jade" };
        game.Server!.Get<Turns>().Run(() => game.Server.Get<Rewards>().Give(Connection, chest));
        // Presses Enter once a second, for 40 seconds at most, until the film is offered. The
        // three seconds after the loop let the results settle before a test clicks.
        for (int second = 0; second < 40 && !IsOffered(); second++)
        {
            Get<Keyboard>().Edit(EditCommand.Enter);
            game.Run(1);
        }
        game.Run(3);
    }

    long Request(string wanted = action)
    {
        // The wait is set up before the server acts, so the answer can't arrive unheard.
        var answer = Get<QvCommandServer>().WaitCommand<OnAdRequestedCommand>(default);
        game.Server!.Get<Turns>().Run(() => Films.Request(Connection, wanted, onWatched: () => rewarded++));
        return game.Await(answer)!.requestId;
    }

    void Report(long id)
    {
        game.Await(Get<QvCommandServer>().SendCommandAndForget(new AdShownCommand(id)));
        // The command is sent without waiting for a reply, so the server gets a moment to deal
        // with it before the test looks at the counts.
        game.Run(.3);
    }

    async Task<bool> Watch(long id, CancellationToken token = default)
    {
        var popup = Get<AdsPopupPresenter>();
        await popup.LoadAndShowWindow(action, default, token);
        return await popup.ShowAndWaitAd(id, token);
    }
}
