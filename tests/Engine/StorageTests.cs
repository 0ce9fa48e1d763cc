/*
 * Checks that a player's files survive restarts, damage, locks and failed writes. PlayerFolder
 * reads and writes texts below one folder and can name the file that stands in the way;
 * Preferences keeps its values in one such text. Each test works on a temporary folder of its own,
 * and obstacles are real: a folder in place of a file, or a file opened without sharing. Where a
 * test wants to know what is on the disk, it reads it back through a second object.
 */
using System.Collections.Concurrent;
using Engine;
using Xunit;

namespace Tests;

public sealed class StorageTests : IDisposable
{
    readonly DirectoryInfo place = Directory.CreateTempSubdirectory("storage");

    public void Dispose() => place.Delete(recursive: true);

    [Fact]
    public void Preferences_last_from_one_game_to_the_next()
    {
        var player = new PlayerFolder(place.FullName);
        // The block ends the first game before the second one starts, so the values have to be on
        // the disk by then.
        using (var game = new HeadlessGame(player: player))
        {
            var preferences = game.App.Scope.Get<Preferences>();
            preferences.Set("sound", 1);
            preferences.Set("deck", "\"7\"\n");
            preferences.Set("old", "x");
            preferences.Delete("old");
        }
        using (var game = new HeadlessGame(player: player))
        {
            var preferences = game.App.Scope.Get<Preferences>();
            Assert.Equal((1, "\"7\"\n", false), (preferences.GetInt("sound"), preferences.GetText("deck"), preferences.Has("old")));
            // A value of the other kind counts as missing: the text gives the passed 5, and the
            // number gives an empty text.
            Assert.Equal((5, ""), (preferences.GetInt("deck", 5), preferences.GetText("sound")));
        }
    }

    [Fact]
    public void Preferences_are_on_the_disk_when_their_frame_is_over()
    {
        var player = new PlayerFolder(place.FullName);
        using var game = new HeadlessGame(install: _ => { }, player: player);
        game.App.Scope.Get<Preferences>().Set("music", 0);
        game.Run();
        // A fresh object knows only the disk. The fallback of 1 differs from the stored 0, so a
        // lost write would show.
        Assert.Equal(0, new Preferences(player).GetInt("music", missing: 1));
    }

    /// <summary>
    /// A file that cannot be parsed, cut off or with a bad escape, yields no values and is kept
    /// aside unchanged. A doubled name takes its last value, half a surrogate pair harms nothing
    /// else, and a number beyond the int range reads as 0; these three files are not set aside.
    /// </summary>
    [Theory]
    [InlineData("""{"sound":""", 0, true)]
    [InlineData("""{"sound": 1, "sound": 2}""", 2)]
    [InlineData("""{"sound": 2, "deck": "\ud800", "\udc00": 1}""", 2)]
    [InlineData("""{"sound": 2, "deck": "\q"}""", 0, true)]
    [InlineData("""{"sound": 99999999999}""", 0)]
    public void Damaged_preferences_stop_no_start(string file, int sound, bool isKept = false)
    {
        var player = new PlayerFolder(place.FullName);
        using var game = new HeadlessGame(install: _ => { });
        game.ExpectErrors("preferences.json is damaged");
        player.WriteText("preferences.json", file);
        using var preferences = new Preferences(player);
        // In the third case this stores the broken half of a pair again, so writing has to cope
        // with it as well.
        preferences.Set("music", preferences.GetText("deck"));
        Assert.Equal((sound, isKept), (preferences.GetInt("sound"), player.SetAside.Exists(kept => File.ReadAllText(kept) == file)));
    }

    [Fact]
    public void Preferences_wait_for_room_on_the_disk()
    {
        var player = new PlayerFolder(place.FullName);
        // A folder of the same name makes the write fail until it is deleted.
        var blocked = Directory.CreateDirectory(player.PathOf("preferences.json"));
        using var game = new HeadlessGame(install: _ => { }, player: player);
        var preferences = game.App.Scope.Get<Preferences>();
        preferences.Set("sound", 1);
        game.Fail(preferences.Save);
        Assert.Equal((1, player.PathOf("preferences.json")), (preferences.GetInt("sound"), player.FindObstacle()?.File));
        blocked.Delete();
        Assert.Null(player.FindObstacle());
        // Nothing was set since the failed attempt, so the value must still count as unsaved for
        // this call to write it.
        preferences.Save();
        Assert.Equal("{\"sound\":1}", player.ReadText("preferences.json"));
    }

    [Fact]
    public void A_file_that_was_set_aside_or_unlocked_stands_in_nobodys_way()
    {
        var player = new PlayerFolder(place.FullName);
        using var game = new HeadlessGame(install: _ => { });
        game.ExpectErrors("window.txt is damaged");
        player.WriteText("window.txt", "0 0 540 960 0");
        // The parser returns any text as it is, so the null comes from the lock alone. Load sets
        // such a file aside and goes on, whereas ReadText below throws and leaves it in place.
        using (File.Open(player.PathOf("window.txt"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Null(player.Load("window.txt", text => text));
        Assert.Equal((1, null), (player.SetAside.Count, player.FindObstacle()));

        player.WriteText("index.txt", "old");
        using (File.Open(player.PathOf("index.txt"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.Throws<BlockedFileException>(() => player.ReadText("index.txt"));
            Assert.Equal(player.PathOf("index.txt"), player.FindObstacle()?.File);
        }
        Assert.Null(player.FindObstacle());
    }

    [Fact]
    public void Several_games_can_look_for_an_obstacle_at_once()
    {
        var found = new ConcurrentBag<BlockedFileException?>();
        // All fifty look at the same missing file. None may mistake another's look for an
        // obstacle, and no file may remain.
        Parallel.For(0, 50, _ => found.Add(PlayerFolder.FindObstacle(Path.Combine(place.FullName, "server.db"), isWritten: true)));
        Assert.All(found, Assert.Null);
        Assert.Empty(place.GetFiles());
    }

    [Fact]
    public void A_file_that_cannot_be_finished_leaves_the_old_one()
    {
        var player = new PlayerFolder(place.FullName);
        player.WriteText("a/b.txt", "first");
        Assert.Equal("first", player.ReadText("a/b.txt"));
        Directory.CreateDirectory(player.PathOf("c"));
        Assert.ThrowsAny<IOException>(() => player.WriteText("c", "blocked by a folder"));
        // The failed write leaves no half-written file beside the two folders.
        Assert.Equal(["a", "c"], Directory.GetFileSystemEntries(place.FullName).Select(Path.GetFileName).Order());
        Assert.Throws<ArgumentException>(() => player.WriteText("../out.txt", "x"));
    }
}
