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
    CancellationTokenSource search = new();

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState), typeof(CancelFindMatchState)];

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== FIND MATCH STATE ===");
        gameService.SetGameMode(GameModeEnum.Default);
        await findMatchPresenter.LoadAndShowWindow(token);
        while (true)
        {
            search = CancellationTokenSource.CreateLinkedTokenSource(token);
            try
            {
                await FindMatch(search.Token);
            }
            catch (Exception error) when (!token.IsCancellationRequested)
            {
                EngineConsole.LogWarning($"The search ended: {error.Message}");
                if (!search.IsCancellationRequested) DropMatch(); // Else the server has ended it, and that is done.
            }
            search.Cancel();
            EngineConsole.Log("Failed find match. Start new find");
            await Wait.Seconds(pause, Timing.Unscaled, token);
        }
    }

    protected override void OnFindMatchCanceled()
    {
        DropMatch();
        search.Cancel();
    }

    /// <summary>One search. It lasts until the battle begins, unless it fails.</summary>
    async Task FindMatch(CancellationToken token)
    {
        await Ping(token);
        var deck = deckService.GetActiveDeck();
        Log(deck);
        var found = commandServer.WaitCommand<OnFindEnemyCommand>(token);
        if (!await commandServer.SendCommandWithTransaction(new StartFindMatchCommand { usedDeck = deck.Id }, token)) return;
        EngineConsole.Log("Success find match");
        var (match, game) = MeetOpponent(await found);
        await Join(match, game, token);
        await eventDispatcher.WaitTrigger<OnGameStarted>(token);
    }
}
