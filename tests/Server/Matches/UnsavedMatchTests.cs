/*
 * Checks what becomes of matches when the database refuses to write. Fill switches SQLite to
 * query_only, so that reads still work while writes fail, and back again. The tests fill the disk
 * before a result or a save is due, see the players get a fatal error instead of an ending, then
 * make room and let them sign in anew. Return brings them back into the kept match, and RecordOf
 * shows whether the result has counted, and how often.
 */
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Match.Commands;
using Halden.Net;
using Server.Combat.Bot;
using Server.Host;
using Server.Matches;
using Server.Players;

namespace Tests;

/// <summary>The disk takes nothing more while a match is played.</summary>
public class UnsavedMatchTests
{
    /// <param name="isLate">They come back when the server has stored the result by itself, and are told the new state alone.</param>
    [Theory]
    [InlineData(1)]
    [InlineData(1, true)]
    [InlineData(0, false, true)]
    public void A_duel_that_cannot_be_stored_has_no_winner_yet_and_counts_once_when_there_is_room(
        int wins, bool isLate = false, bool isServerKilled = false)
    {
        using var game = new Joined();
        var (winner, loser) = MatchTests.Meet(game);
        var errors = HearErrors(winner, loser);
        game.Run(8);
        Fill(game.Server, isFull: true);
        loser.GiveUp();
        game.Run(10);
        // Both players share one list, so this is one fatal error for each.
        Assert.Equal(2, errors.Count(error => error.fatal));
        Assert.Empty(EndingOf(winner).Concat(EndingOf(loser)));
        Assert.Equal(0, RecordOf(game, winner).Wins);

        Fill(game.Server, isFull: false);
        // The unsaved result lives only in the server's memory. Killing the server loses it, hence
        // 0 wins in that case; otherwise the server stores it within the 60 seconds, and there is
        // no match left to be reminded of.
        if (isServerKilled) game.KillServer();
        if (isLate) game.Run(60);
        // Both start anew, as the fatal window asks them to.
        winner = new(game, winner.Id);
        loser = new(game, loser.Id);
        if (!isLate && !isServerKilled)
        {
            Return(winner);
            Return(loser);
            game.Run(1);
            Type[] ending = [typeof(OnApplyRewardCommand), typeof(OnMatchFinishCommand), typeof(OnMatchDestroyCommand)];
            Assert.Equal(ending, EndingOf(winner));
            // The loser gave up, so his ending has no reward.
            Assert.Equal(ending[1..], EndingOf(loser));
        }
        else Assert.Empty(winner.Heard.OfType<OnSyncPvpCommand>());
        // Long enough for another attempt at storing, so a result counted twice would show as 2
        // wins.
        game.Run(70);
        Assert.Equal(wins, RecordOf(game, winner).Wins);
        Assert.True(winner.Ask(new StartFindMatchCommand { usedDeck = "0" }));
    }

    /// <summary>The disk lets its players in, and is full again when the result is to be stored.</summary>
    [Fact]
    public void A_duel_that_the_server_has_stopped_after_many_attempts_does_not_count_later()
    {
        using var game = new Joined();
        var (winner, loser) = MatchTests.Meet(game);
        game.Run(8);
        Fill(game.Server, isFull: true);
        loser.GiveUp();
        game.Run(10);
        // Giving up was the first attempt, so counting starts at 2. Each round makes room for the
        // sign-in and fills the disk again just before the player is ready, so that storing fails
        // once more. After the tenth the match is gone.
        for (int attempt = 2; attempt <= 10; attempt++)
        {
            Fill(game.Server, isFull: false);
            winner = new(game, winner.Id);
            Return(winner, ready: () => Fill(game.Server, isFull: true));
        }
        Fill(game.Server, isFull: false);
        Assert.Null(game.Server.Get<Matches>().Of(winner.Id));
        // Neither the key of the stopped match nor the room on the disk may revive it.
        winner.GetReady(winner.Last<OnResumePvPMatchCommand>().data.matchKey);
        game.Run(70);
        Assert.Equal(0, RecordOf(game, winner).Wins);
    }

    [Fact]
    public void A_survival_match_stops_when_it_cannot_be_saved_and_goes_on_from_the_last_save()
    {
        using var game = new Joined();
        var player = Survivor.Qualified(game);
        var errors = HearErrors(player);
        player.Start();
        game.Run(10);
        var card = new Defender(player.Siege, DefenderStyle.Home, new(1)).Think()!;
        int steps = player.Siege.Battle.Steps;
        Fill(game.Server, isFull: true);
        player.Play(card);
        game.Run(2);
        Assert.True(Assert.Single(errors).fatal);
        Assert.Null(game.Server.Get<Matches>().Of(player.Id));

        Fill(game.Server, isFull: false);
        player.Resume();
        // The match resumes from its last save, which is at most 20 steps old and never later than
        // the moment the disk filled up. The card whose play could not be saved is therefore still
        // in hand and can be played below.
        Assert.InRange(player.Siege.Battle.Steps, steps - 20, steps);
        game.Run(10);
        Assert.True(player.Play(card));
    }

    /// <summary>
    /// Listens on the present connections only; a player who signs in anew is a new client and is
    /// not heard here.
    /// </summary>
    static List<OnErrorMessageCommand> HearErrors(params MatchPlayer[] players)
    {
        var errors = new List<OnErrorMessageCommand>();
        foreach (var player in players) player.Commands.RegisterHandler<OnErrorMessageCommand>(errors.Add);
        return errors;
    }

    /// <summary>Back into the match that the server has reminded him of.</summary>
    /// <param name="ready">Runs before he says that he is ready.</param>
    static void Return(MatchPlayer player, Action? ready = null)
    {
        player.Send(new ResumePvPMatchCommand { matchKey = player.Last<OnSyncPvpCommand>().data!.matchKey });
        var match = player.Last<OnResumePvPMatchCommand>().data;
        player.Connect(match.backend, match.matchKey);
        ready?.Invoke();
        player.GetReady(match.matchKey);
    }

    static IEnumerable<Type> EndingOf(MatchPlayer player) =>
        player.Heard.Where(message => message is OnApplyRewardCommand or OnMatchFinishCommand or OnMatchDestroyCommand).Select(message => message.GetType());

    static Player RecordOf(Joined game, MatchPlayer player) => game.Server.Get<PlayerStore>().Get(player.Id);

    /// <summary>The disk takes nothing more, or has room again.</summary>
    internal static void Fill(LocalServer server, bool isFull) => server.Get<Database>().Execute($"pragma query_only = {isFull}");
}
