/*
 * Drives the developer console in a headless game by clicks, typed keys and Escape, and reads the
 * outcome from widgets, controllers and saved preferences. The first test sets the client and
 * server switches by hand because it varies them; the others sign in through Enter, which makes
 * the player a developer. The test runner builds a new instance for each case, so each has its own
 * temporary folder. A game is declared with using inside its test and therefore ends before
 * Dispose deletes the folder its files lie in.
 */
using Engine;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Developer;
using Halden.Developer.Inputs;
using Halden.Developer.Log;
using Halden.Developer.Panel;
using Halden.Shops.SlotMachine;
using Halden.Ui.Carousel;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using Server.Host;

namespace Tests;

/// <summary>The console as a window: who gets it, and how it finds, remembers and asks.</summary>
public sealed class ConsoleTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("console");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Of the four rows only (true, true) may show the console. One side alone gives (false,
    /// false), for the key in the corner as well as for the window.
    /// </summary>
    [Theory]
    [InlineData(false, false), InlineData(false, true), InlineData(true, false), InlineData(true, true)]
    public void It_takes_developer_mode_on_both_sides_and_no_settings_file_gives_that(bool isClientIn, bool isServerIn)
    {
        var player = new PlayerFolder(Path.Combine(folder.FullName, "player"));
        // The file claims both debug and developer mode in every row, so the three rows without a
        // console show that these entries grant nothing.
        player.WriteText("settings.json", """{"connectionSettings": {"debug": 1, "IsDeveloperMode": true}}""");
        using var game = new HeadlessGame(player: player, server: Path.Combine(folder.FullName, "server"));
        if (isClientIn) game.Develop();
        // Both switches are set before Begin, so the sign-in that follows already runs under them.
        game.Server!.Get<DeveloperMode>().IsOn = isServerIn;
        game.App.Begin();
        game.Run(1);
        game.Click("neutralButton");
        game.Run(1);
        game.Click("guestLogin");
        game.Run(5);

        game.App.Keyboard.PressConsole();
        game.Run();
        bool exists = isClientIn && isServerIn;
        Assert.Equal((exists, exists), (game.Has("debugButton"), game.Has("DebugView")));
        // The second press closes the window where the first one opened it. In the other rows the
        // window has to stay away, so one assertion serves all four.
        game.App.Keyboard.PressConsole();
        Assert.False(game.Has("DebugView"));
    }

    [Fact]
    public void Search_begins_at_three_characters_and_the_keyboard_alone_runs_a_function()
    {
        using var game = Enter();
        game.Click("debugButton");
        game.Run();
        // The whole table of functions, unfiltered. The compact list in the history test expects
        // the same number, so a function added to the table changes both.
        Assert.Equal(51, Names(game, "detailContainer").Length);
        // Two characters are one short of a search, so the list must stay whole.
        game.Search("ra");
        Assert.Equal(51, Names(game, "detailContainer").Length);
        // Blanks count towards the three characters: two of them and a letter start the search,
        // which finds nothing.
        game.Search("  z");
        Assert.Empty(Names(game, "detailContainer"));
        // Capitals find names in mixed case, and the match may stand anywhere in the name.
        game.Search("RATING");
        Assert.Equal(["Set Rating", "Set Max Rating", "Set Fallproof Rating"], Names(game, "detailContainer"));

        game.Search("");
        // Each entry is typed and sent with Enter, without a click. "set rat" picks Set Rating,
        // "77" answers its question, "fallp" and "55" do the same for the fallproof rating, and
        // "slots" opens the slot machine. The short run after each gives the console time to be
        // ready for the next text.
        foreach (string typed in (string[])["set rat", "77", "fallp", "55", "slots"])
        {
            game.App.Keyboard.Type(typed);
            game.App.Keyboard.Edit(EditCommand.Enter);
            game.Run(.2);
        }
        Assert.Equal((77, 55), (game.Get<UserController>().Rating, game.Get<UserController>().FallproofRating));
        Assert.True(game.Get<SlotsPresenter>().IsShown);
    }

    [Theory, InlineData("[\"Slo"), InlineData("{}"), InlineData("[[1]]"), InlineData("null")]
    public void The_history_begins_anew_when_damaged_and_keeps_three_in_the_order_of_the_table(string damaged)
    {
        using var game = Enter();
        // The rows are a list cut short, an object, a list within a list and a JSON null. The
        // value has to be in place before the console opens, since the history is shown from it.
        game.Get<Preferences>().Set("debug_history", damaged);
        game.OpenConsole();
        Assert.Empty(Names(game, "historyContainer"));

        // Five uses of four functions. The repeated one takes a single place, and Send skein, the
        // oldest, drops out because three are kept.
        foreach (string function in (string[])["Send skein", "Is Ads ready", "Sync store", "Is Ads ready", "Skip tutorial"]) game.Use(function);
        game.Click("compactModeToggle");
        // Closing and opening again shows that the history comes back and that the compact mode
        // lists the same 51 functions.
        game.CloseConsole();
        game.OpenConsole();

        Assert.Equal("""["Skip tutorial","Is Ads ready","Sync store"]""", game.Get<Preferences>().GetText("debug_history"));
        Assert.Equal(["Skip tutorial", "Is Ads ready", "Sync store"], Names(game, "historyContainer"));
        Assert.Equal(51, Names(game, "compactContainer").Length);

        var key = game.See("historyContainer/Sync store");
        game.Click("historyContainer/Sync store");
        Assert.Same(key, game.See("historyContainer/Sync store")); // A new one would not take the next of some quick clicks.
    }

    /// <summary>
    /// The rows fail at different depths. -5 is a proper integer that the rating's range refuses,
    /// while 99999999999 does not fit the widget's integer and fails before any range is looked at.
    /// In the same way "-" is no float, but 1e9 is one and breaks only the limit of hours.
    /// </summary>
    [Theory]
    [InlineData("Set Rating", "-5", "Refused: A rating is from 0 to 100000, not -5")]
    [InlineData("Set Rating", "99999999999", "Integer widget is failed: Invalid value '99999999999'")]
    [InlineData("Set Rating", "", "Integer widget is failed: Invalid value ''")]
    [InlineData("Often Notifs", "-", "Float widget is failed: Invalid value '-'")]
    [InlineData("Often Notifs", "1e9", "A delay is from 0 to 8760 hours")]
    [InlineData("Set pve progress", "1000", "Refused: Progress is from 0")]
    public void A_bad_value_is_explained_and_the_console_goes_on(string function, string value, string status)
    {
        using var game = Enter();
        // Announced before the bad value goes in. One list serves all rows, though they fail in
        // different places.
        game.ExpectErrors("Error message received", "widget is failed");
        game.Use(function, value);
        // Only the beginning is compared, as some rows give just the first words of the message.
        Assert.StartsWith(status, game.Status());
        // A good value straight after the bad one shows that the failed question has not blocked
        // the console.
        game.Use("Set Rating", "12");
        Assert.Equal(12, game.Get<UserController>().Rating);
    }

    [Fact]
    public void Escape_leaves_a_question_first_and_then_the_console()
    {
        using var game = Enter();
        game.Use("Add Card Exp");
        game.Pick("archer");
        // The number is typed but not sent, so Escape must drop the open question without adding
        // the experience. Not even a hidden input view may be left behind.
        game.App.Keyboard.Type("5");
        game.PressEscape();
        Assert.Empty(game.Root.GetBelow<DebugInputView>(inactive: true));
        Assert.Equal(0, game.Get<UserCardsController>().GetCardExp(new("archer")));

        game.Use("Run Scenario", "99");
        Assert.True(game.Has("DebugScenarioListView"));
        game.PressEscape();
        Assert.True(game.Has("DebugView/searchInput"));

        // With the server asleep these functions stay without an answer. Escape must end the
        // waiting and lead back to the search; only one more Escape, with nothing open, closes the
        // console.
        game.IsServerAsleep = true;
        foreach (string unanswered in (string[])["Get gacha values", "Offers"])
        {
            game.Use(unanswered);
            game.PressEscape();
            Assert.True(game.Has("DebugView/searchInput"));
        }
        game.PressEscape();
        Assert.False(game.Has("DebugView"));
    }

    [Fact]
    public void The_log_keeps_its_newest_lines_and_builds_only_those_in_sight()
    {
        using var game = Enter();
        // 500 lines more than the log holds, so the oldest must go. The unclosed colour tag is
        // there to show that a message is kept as it was written.
        for (int line = 0; line < LogPresenter.Capacity + 500; line++) EngineConsole.Log($"<color=red>line {line}.");
        EngineConsole.LogWarning("Mind the gap");
        game.Use("Console");
        game.Run(.5);
        Assert.Equal("10000 / 10000", game.Read("countLabel"));
        // Hidden rows are counted too, so this limits what is built at all: at most 40 elements
        // for 10000 lines.
        Assert.InRange(game.Root.GetBelow<BaseScrollElement>(inactive: true).Count(), 10, 40);

        game.Click("log_warnings");
        game.Run(.2);
        Assert.Equal("1 / 10000", game.Read("countLabel"));
        game.Click("log_all");
        game.App.Keyboard.FocusOn(game.See("LogView/searchInput").Get<TextBox>()!.Field);
        // The capitals must find the lower-case line, which is recent enough to have outlived the
        // overflow.
        game.App.Keyboard.Type("LINE 7777.");
        game.Run(.2);
        game.Click("logRow");
        game.Click("copyButton");
        // The copied text has something in front of the message, so only its end is compared, with
        // the tag still in it.
        Assert.EndsWith("<color=red>line 7777.", game.Get<Clipboard>().Text);
    }

    [Fact]
    public void The_corner_key_tells_of_a_match_only_while_it_runs()
    {
        // In the menu the text is 1001 and one more word. A match adds three parts, the last of
        // them the ping, so the anchored end tells the two states apart.
        const string inMenu = @"^1001 \S+$";
        using var game = Enter();
        game.Restart(); // The static host is noted from the second sign-in on.
        var key = game.Root.GetBelow<DebugButton>().Single();
        Assert.Matches(inMenu, key.GetDebugText());

        game.Click("startButton");
        game.Run(18);
        Assert.Matches(@"^1001 \S+   \S+ \S+ Ping:\d+$", key.GetDebugText());
        game.Use("Hide debug view");
        // The function hides only the text; the key itself has to stay, or the console could not
        // be opened from it again.
        Assert.Equal((false, true), (game.Has("DebugButton/version"), game.Has("DebugButton/debugButton")));
        game.Use("Destroy Own Nexus");
        game.Run(3);
        Assert.Matches(inMenu, key.GetDebugText());
    }

    [Fact]
    public void The_wipe_key_deletes_the_preferences_and_quits()
    {
        using var game = Enter();
        game.OpenConsole();
        // A search without a hit empties the list of functions, and the wipe key must still be
        // within reach.
        game.Search("nothing is called so");
        game.Click("wipeButton");
        Assert.Equal("{}", game.Get<PlayerFolder>().ReadText("preferences.json"));
        Assert.True(game.App.System.IsQuitRequested);
    }

    HeadlessGame Enter() => SignedIn.EnterMenu(folder, isDeveloper: true);

    /// <summary>
    /// An item's object carries the title of its function, so the expected values in the tests are
    /// titles in the order of the list.
    /// </summary>
    static string[] Names(HeadlessGame game, string list) => [.. game.See(list).GetBelow<DebugItemView>().Select(item => item.Object.Name)];
}
