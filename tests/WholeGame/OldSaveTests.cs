using System.IO.Compression;
using Engine;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Tests;

/// <summary>
/// What the program of commit c510989 has left behind: its player lost a duel, turned the music off, chose Russian, won
/// twice and closed the game over the results, so the gift of level 2 and a chest still wait for him.
/// </summary>
public sealed class OldSaveTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("old");

    public OldSaveTests()
    {
        ZipFile.ExtractToDirectory(Path.Combine(AppContext.BaseDirectory, "WholeGame", "c510989.zip"), folder.FullName);
        // The index of the downloaded files names them by their whole paths.
        var player = new PlayerFolder(Path.Combine(folder.FullName, "player"));
        const string index = "data/file_sync.txt";
        player.WriteText(index, player.ReadText(index)!.Replace("PLAYER_FOLDER", player.Folder.Replace('\\', '/')));
    }

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>Else somebody has changed an old step of the database: only new games pass through it.</summary>
    [Fact]
    public void Its_tables_become_those_of_a_new_game()
    {
        using var game = SignedIn.Start(folder, hasLessons: true);
        using var server = new ServerAlone("2026-01-01T12:00Z");
        Assert.Equal(Columns(server.Get<Database>()), Columns(game.Server!.Get<Database>()));

        static List<string> Columns(Database database) => database.Query(
            "select stored.name || ' ' || col.cid || ' ' || col.name from sqlite_master stored, pragma_table_info(stored.name) col order by 1",
            row => row.GetString(0));
    }

    [Fact]
    public void The_player_is_asked_nothing_finds_all_that_he_had_and_plays_on()
    {
        using var game = SignedIn.Start(folder, hasLessons: true);
        game.Run(5);

        var record = game.Players().Get(game.Self());
        Assert.Equal((1001, "Player 2745"), (record.Id.Value, record.Nickname));
        Assert.Equal((60, 2, 62, 2, 1), (record.Rating, record.Level, record.Exp, record.Wins, record.Losses));
        Assert.Equal((432, 30), (Owns(CurrencyTypeEnum.Soft), Owns(CurrencyTypeEnum.Hard)));
        Assert.Equal(16, Collector.DeckOf(game).Count(card => card != ""));
        Assert.Equal((false, "ru-RU"), (game.Get<AudioController>().EnableMusic, game.Get<LocalizationService>().CurrentLocale));
        Assert.Equal(game.Server!.Get<GameContent>().Read("towers"), game.Get<PlayerFolder>().ReadText("data/dict/towers.json"));

        game.TakeAllRewards();
        game.Run(3);
        Assert.InRange(Owns(CurrencyTypeEnum.Soft), 432 + 100, long.MaxValue);
        Assert.Equal(30 + 3, Owns(CurrencyTypeEnum.Hard));
        Assert.Contains(game.Server.Get<CardStore>().All(record.Id), card => card.Exp > 0);
        game.AssertMirrorsServer();

        game.Click("startButton");
        game.Run(15);
        Assert.True(game.Match()!.Plan.IsRated);

        long Owns(CurrencyTypeEnum currency) => game.Get<WalletController>().GetMoney(currency);
    }
}
