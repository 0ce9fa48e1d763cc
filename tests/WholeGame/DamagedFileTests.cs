/*
 * Damages files of the player or the local server between two starts of the game and checks that
 * the next start still reaches the menu. EnterMenu plays a first game and closes it, the test then
 * spoils a file, and StartAgain or Start opens a second game on the same folder with the errors it
 * should report. ReachMenu presses the buttons on the way, and AssertTold checks the dialog about
 * the damage. What must be kept is compared with what the test wrote.
 */
using Engine;
using Halden.Common;
using Halden.Data.Profile;
using Server.Host;

namespace Tests;

/// <summary>Whatever has become of a file: the next start leads to the menu, and nothing that somebody may yet rescue is gone.</summary>
public sealed class DamagedFileTests : IDisposable
{
    /// <summary>
    /// Each test case gets its own folder, as xUnit makes a new instance for each. Both starts
    /// share it, which is how the second one meets the damage.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("damaged");

    string PlayerPath => Path.Combine(folder.FullName, "player");
    string ServerPath => Path.Combine(folder.FullName, "server");

    /// <summary>
    /// Runs after the test method, whose using has by then closed the game and its files.
    /// </summary>
    public void Dispose() => folder.Delete(recursive: true);

    [Theory]
    [InlineData("preferences.json", "")]
    [InlineData("preferences.json", "[1, 2]")]
    [InlineData("preferences.json", "{\"sound\":")]
    [InlineData("device", "")]
    [InlineData("device", "0123456789abcdef")]
    [InlineData("practice_store.json", "{\"orderId\":")]
    [InlineData("practice_store.json", "[{}]")]
    public void The_player_is_told_of_his_damaged_file_and_goes_on_with_his_game(string name, string damaged)
    {
        // The first game is already closed when this returns, so nothing writes to the files while
        // they are being damaged.
        var player = EnterMenu();
        string file = Path.Combine(PlayerPath, name);
        File.WriteAllText(file, damaged);

        using var game = StartAgain($"{file} is damaged");
        // The same id, even where the device file is the damaged one: the player must not become a
        // new guest.
        Assert.Equal(player, game.Get<UserController>().UserId);
        string kept = Assert.Single(game.Get<PlayerFolder>().SetAside);
        // The damaged text is moved aside unchanged, so that somebody can still look into it.
        Assert.Equal(damaged, File.ReadAllText(kept));
        AssertTold(game, () => Game.DamageNotice.Show(game.Get<PlayerFolder>(), default), kept);
    }

    [Fact]
    public void Without_the_key_to_his_game_the_player_is_told_which_file_is_locked()
    {
        var player = EnterMenu();
        string file = Path.Combine(PlayerPath, "device");
        // Open without sharing: until the handle is disposed, the game cannot open the file,
        // though its content is whole.
        var lockedFile = File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        // Start and not StartAgain, because the menu cannot be reached while the file is locked.
        using var game = Start($"{file} cannot be read", "Connect to kinlay failed");
        game.Run(6);
        Assert.Contains(file, game.See("OopsView/descLabel").Get<Text>()!.Value);

        lockedFile.Dispose();
        ReachMenu(game);
        // Once the lock is gone, the same player is back; the file that could not be read was not
        // replaced by a new guest's.
        Assert.Equal(player, game.Get<UserController>().UserId);
    }

    [Theory]
    [InlineData("{\"handSize\": 4,")]
    [InlineData("{\"handSize\": \"four\"}")]
    [InlineData("")]
    public void Settings_with_a_slip_do_not_count_and_stay_where_the_player_mends_them(string slip)
    {
        EnterMenu();
        string file = Path.Combine(PlayerPath, "settings.json");
        File.WriteAllText(file, slip);
        StartAgain($"{file} does not count").Dispose();
        // Unlike the other player files, this one is left in place, so the player finds his slip
        // where he made it.
        Assert.Equal(slip, File.ReadAllText(file));
    }

    /// <param name="isNoticed">
    /// Whether the next start sees by the file's time that it has changed. Else that start stops at the damaged file,
    /// and the button of the fatal window leads to the next one.
    /// </param>
    [Theory]
    [InlineData("dict/towers.json", "{}")]
    [InlineData("dict/tutorials.json", "{}")]
    [InlineData("dict/tutorials.json", "{}", false)]
    [InlineData("dict/maps.json", "{\"brook\": {", false)]
    [InlineData("l10n/client.en_US.loc", "", false)]
    [InlineData("file_sync.txt", "{\"check_list\": [")]
    public void A_damaged_data_file_is_downloaded_again(string name, string damaged, bool isNoticed = true)
    {
        EnterMenu();
        // Read before the damage, as the measure for the file that is downloaded later.
        string file = Path.Combine(PlayerPath, "data", name), whole = File.ReadAllText(file);
        File.WriteAllText(file, damaged);
        if (!isNoticed) File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch);

        using var game = StartAgain("is damaged", "Failed to open/parse file");
        Assert.Equal(whole.Length, File.ReadAllText(file).Length);
    }

    [Theory]
    [InlineData("its header is overwritten")]
    [InlineData("its tables are overwritten")]
    [InlineData("it is empty")]
    [InlineData("it is gone, and its journal is left")]
    public void A_damaged_database_is_kept_and_the_game_begins_anew(string damage)
    {
        EnterMenu();
        string file = Path.Combine(ServerPath, "server.db"), journal = file + "-wal";
        byte[] content = File.ReadAllBytes(file);
        // Overwrites 8192 bytes, from the start for the header or from byte 8192 for the tables.
        // Only the first two descriptions begin with "its"; the others go on with an empty file.
        if (damage.StartsWith("its")) Array.Fill(content, (byte)0xAB, damage.Contains("header") ? 0 : 8192, 8192);
        else content = [];
        File.WriteAllBytes(file, content);
        // A text that is easy to recognise takes the journal's place, to show later that the
        // journal was kept along with the database.
        File.WriteAllText(journal, "what was played last");
        if (damage.Contains("gone")) File.Delete(file);

        using var game = StartAgain("is damaged");
        string kept = DatabaseDamage.ReadNote(ServerPath).Single().File;
        // If the database is gone, the journal is all there is to keep and the note names it
        // directly. Otherwise the note names the database, and the journal lies beside it under
        // the same name with "-wal".
        string keptJournal = damage.Contains("gone") ? kept : kept + "-wal";
        Assert.Equal("what was played last", File.ReadAllText(keptJournal));
        if (!damage.Contains("gone")) Assert.Equal(content, File.ReadAllBytes(kept));
        AssertTold(game, () => Game.DamageNotice.Show(ServerPath, default), "the game begins anew", kept);
    }

    [Fact]
    public void The_player_is_told_when_only_his_newest_turns_are_lost()
    {
        using var game = SignedIn.EnterMenu(folder);
        string kept = Path.Combine(ServerPath, "kept.db"), journal = kept + Journal.Ending;
        foreach (string file in (string[])[kept, journal]) File.WriteAllText(file, "");
        // The kept files and the note are written by hand, so no database has to be damaged. The
        // note names a journal and not a database, and this must change the message from beginning
        // anew to going on.
        File.WriteAllText(Path.Combine(ServerPath, DatabaseDamage.Note), journal);
        AssertTold(game, () => Game.DamageNotice.Show(ServerPath, default), "the game goes on without it", journal);
    }

    PlayerId EnterMenu()
    {
        using var game = SignedIn.EnterMenu(folder);
        return game.Get<UserController>().UserId;
    }

    HeadlessGame StartAgain(params string[] errors)
    {
        var game = Start(errors);
        ReachMenu(game);
        return game;
    }

    HeadlessGame Start(params string[] errors)
    {
        var game = new HeadlessGame(player: new(PlayerPath), server: ServerPath);
        // The errors have to be announced before Begin, which may already run into the damage.
        game.ExpectErrors(errors);
        game.ExpectException("");
        game.App.Begin();
        return game;
    }

    /// <summary>The player presses whatever leads on.</summary>
    static void ReachMenu(HeadlessGame game)
    {
        // Gives up after 20 seconds of game time. Each round runs a second first, so that a window
        // can appear before its button is looked for.
        for (int second = 0; second < 20 && game.TrySee("startButton") == null; second++)
        {
            game.Run(1);
            foreach (string button in (string[])["neutralButton", "guestLogin", "restartButton"])
                if (game.PointAt(button)) game.Click(button);
        }
        // The loop also ends when the time is up; this is the check that the menu was really
        // reached.
        game.See("startButton");
    }

    /// <summary>Once, by a dialog.</summary>
    static void AssertTold(HeadlessGame game, Func<Task> tell, params string[] told)
    {
        // Not awaited yet: the task ends only after the dialog's button is clicked, so waiting
        // here would never get to the click.
        var notice = tell();
        game.Run(1);
        string text = game.See("NativeDialogView/descriptionLabel").Get<Text>()!.Value;
        Assert.All(told, part => Assert.Contains(part, text));
        game.Click("neutralButton");
        game.Await(notice);
        // A second call is finished at once, with no dialog to wait for: the player is not told
        // twice.
        Assert.True(tell().IsCompletedSuccessfully);
    }
}
