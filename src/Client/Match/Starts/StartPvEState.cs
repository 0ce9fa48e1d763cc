/*
 * Starts or resumes a PvE match in the region and on the map given to Enter. Load chooses the
 * request first, then stores the region and describes the game, and at last sends the request
 * while the scene opens. Unlike a practice, the map is known beforehand, so the answer has only
 * the connection to add.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Pve;
using Halden.Scenarios;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>A survival match: the one that waits in the region, else a new one.</summary>
public sealed class StartPvEState : DirectStartState
{
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;

    string regionId = "", mapId = "";

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState)];

    public override void Enter(State? prevState, object[] args)
    {
        // Expects the region's id and then the map's, both strings. They are read before the base
        // class registers its handlers, so wrong arguments fail with nothing to undo.
        regionId = (string)args[0];
        mapId = (string)args[1];
        base.Enter(prevState, args);
    }

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== START PVE STATE ===");
        gameService.SetGameMode(GameModeEnum.PvE, scenarioService.MissionPvE);
        await loadPresenter.LoadAndShowWindow(token);
        // This only prepares the request; FindMatch sends it later. Resuming takes no deck and
        // leaves the last deck index as it was.
        var request = pveService.IsMatchInProgress(regionId) ? Resume() : await Begin(token);
        pveService.SetPveData(regionId, mapId);
        Describe(mapId, regionId);
        await Task.WhenAll(FindMatch(request, token), OpenScene(token));
    }

    async Task FindMatch(IData request, CancellationToken token)
    {
        var answer = await Ask<OnPvEStartCommand>(request, token);
        SetConnection(answer.backend, answer.match.matchKey);
    }

    static ResumePvECommand Resume()
    {
        EngineConsole.Log("Resume PvE...");
        return new();
    }

    async Task<IData> Begin(CancellationToken token)
    {
        var deck = TakeDeck();
        pveService.SetLastPveDeckIndex(deck.Index);
        // For a mission the reset is awaited, so it is through before the start request goes out.
        if (gameService.IsMission) await commandServer.SendCommandWithTransaction<ResetPveTutorialFlagsCommand>(token);
        return new StartPvECommand { usedDeck = deck.Id, region = regionId };
    }
}
