/*
 * Starts a practice match with the active deck. Load sets the mode and shows the loading window
 * first, then asks for the match and opens the scene side by side.
 */
using Halden.App.States;
using Halden.Data;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>A match that changes nothing.</summary>
public sealed class StartPracticeState : DirectStartState
{
    public override Type[] Transitions => [typeof(RestartState), typeof(GameState)];

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== START PRACTICE STATE ===");
        gameService.SetGameMode(GameModeEnum.Practice);
        await loadPresenter.LoadAndShowWindow(token);
        // Neither waits for the other, so the map's id may reach the game service only after the
        // scene has begun to open.
        await Task.WhenAll(FindMatch(token), OpenScene(token));
    }

    async Task FindMatch(CancellationToken token)
    {
        var deck = TakeDeck();
        var answer = (await Ask<OnPracticeStartCommand>(new StartPracticeCommand { usedDeck = deck.Id }, token)).data;
        SetConnection(answer.backend, answer.matchKey);
        Describe(answer.mapId);
    }
}
