/*
 * Runs the search as a loop: ping the lobbies, send the deck, wait until the search is cancelled,
 * pause a second and begin again. The loop has no end of its own and stops only by cancellation or
 * an exception; the base class leads on to the battle when the game starts.
 */
using Engine;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Match.Commands;
using Halden.Match.FindMatch;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>Looks for an opponent until there is one. Whatever ends a search early, the next one follows while the player waits.</summary>
public sealed class FindMatchState : BaseFindMatchState
{
    const double pause = 1;

    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly FindMatchPresenter findMatchPresenter = null!;
    bool isSearching;

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState), typeof(CancelFindMatchState)];

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== FIND MATCH STATE ===");
        gameService.SetGameMode(GameModeEnum.Default);
        await findMatchPresenter.LoadAndShowWindow(token);
        while (true)
        {
            // Set before the request goes out, so a cancellation that comes during FindMatch isn't
            // lost: the wait below then ends at once.
            isSearching = true;
            // An opponent may be named during the pause, and then no new request is sent.
            bool isAccepted = HasOpponent || await FindMatch(token);
            // An opponent counts even if the request was refused. With neither, there is nothing
            // to wait for and the next try follows.
            if (isAccepted || HasOpponent) await Wait.Until(() => !isSearching, token);
            EngineConsole.Log("Failed find match. Start new find");
            await Wait.Seconds(pause, Timing.Unscaled, token);
        }
    }

    protected override void OnFindMatchCanceled()
    {
        // The base method is not called, because its window would interrupt the search that goes
        // on.
        DropMatch();
        ForgetOpponent();
        isSearching = false;
    }

    /// <summary>Whether the server has taken the search up.</summary>
    async Task<bool> FindMatch(CancellationToken token)
    {
        await Ping(token);
        var deck = deckService.GetActiveDeck();
        Log(deck);
        bool isAccepted = await commandServer.SendCommandWithTransaction(new StartFindMatchCommand { usedDeck = deck.Id }, token);
        if (isAccepted) EngineConsole.Log("Success find match");
        return isAccepted;
    }
}
