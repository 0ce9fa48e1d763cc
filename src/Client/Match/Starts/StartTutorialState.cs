/*
 * Starts a match for the mission whose id is the first state argument. Enter stores that id before
 * the base class runs, and Load looks the mission up and takes the game mode from its map. A PvE
 * map is passed on to StartPvEState; for other modes the server is asked for a match, its answer
 * supplies the connection and the map, and the scene opens last.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Combat.Maps;
using Halden.Data;
using Halden.Match.Commands;
using Halden.Scenarios;
using Halden.Scenarios.Overlay;
using Halden.Scenarios.Transition;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>A match that follows the script of a mission.</summary>
public sealed class StartTutorialState : DirectStartState
{
    [ZInject] readonly MapService mapService = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;
    [ZInject] readonly TutorialTransitionPresenter tutorialTransitionPresenter = null!;
    string missionId = "";

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState), typeof(StartPvEState)];

    public override void Enter(State? prevState, object[] args)
    {
        missionId = (string)args[0];
        base.Enter(prevState, args);
    }

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== START TUTORIAL STATE ===");
        var mission = scenarioService.GetMission(missionId) ?? throw new ArgumentException($"There is no mission '{missionId}'");
        var mode = mapService.GetMapGameMode(mission.MapId);
        // This branch leaves before the game mode is set or the server is asked. The return is
        // needed because switching the state doesn't end this method.
        if (mode == GameModeEnum.PvE)
        {
            Parent.SwitchState<StartPvEState>(mission.RegionId, mission.MapId);
            return;
        }
        gameService.SetGameMode(mode, missionId);
        await loadPresenter.LoadAndShowWindow(token);
        var deck = TakeDeck();
        var answer = (await Ask<OnStartMissionCommand>(new StartMissionCommand { missionId = missionId, usedDeck = deck.Id }, token)).data;
        SetConnection(answer.backend, answer.matchKey);
        await tutorialPresenter.SafeLoadAndShowWindow(token);
        await tutorialTransitionPresenter.SafeLoadAndShowWindow(token);
        // The map id comes from the server's answer, the region from the mission.
        Describe(answer.mapId, mission.RegionId);
        await OpenScene(token);
    }
}
