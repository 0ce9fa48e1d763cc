/*
 * Optionally starts a mission, then waits for a won match of the expected mode. In survival mode a
 * second task runs beside that wait: ServeSurvivalMatches picks up each new match, and Serve runs
 * the server's scripts in it until the match is over. Both share the step's token, whose
 * cancellation also reaches the scripts through a linked source. When the step ends, the pending
 * autostart mission is cleared.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Match;
using Halden.Net;
using Halden.Scenarios.Missions;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Menu;

/// <summary>Waits until the player has won a mission. Survival matches get their scripts from here meanwhile.</summary>
[IgnoreLoader]
[method: DataName("start_mission")]
public sealed class StartMissionStep(StartMissionStepData data) : BaseScenarioStep
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;

    /// <summary>
    /// This looks only at the script's own value: Unknown gives true, even where GetAwaitedMode
    /// then settles on PvE.
    /// </summary>
    public override bool IsMeta => data.gameMode != GameModeEnum.PvE;

    bool IsSurvival => gameService.GameMode == GameModeEnum.PvE;

    protected override async Task<Result> Run(CancellationToken token)
    {
        if (data.forceStart) Start();
        // The task is not awaited, since its loop has no end of its own and would keep Run from
        // waiting for the win.
        if (IsSurvival) ServeSurvivalMatches(token).Forget();
        // The mode is settled once, before the wait, so a later change of the pending mission does
        // not alter it.
        var mode = GetAwaitedMode();
        await eventDispatcher.WaitTrigger<OnGameEnded>(end => end.Result == GameResultEnum.Win && gameService.GameMode == mode, token);
        return Result.Success;
    }

    protected override void OnEnd() => scenarioService.ResetAutostartMission();

    void Start()
    {
        var mission = scenarioService.GetMission(data.missionId) ?? throw new ArgumentException($"There is no mission '{data.missionId}'");
        // If the mission demands a full deck and the active one is not valid, nothing starts, and
        // Run goes on to wait for a win.
        if (mission.IsAllowNotFullDeck || deckService.GetActiveDeck().IsValid()) globalStateController.StartMission(data.missionId);
    }

    /// <summary>
    /// The script's mode comes first, then a pending PvP mission, then a PvE one. If both missions
    /// are pending and the script gives no mode, the result is Default.
    /// </summary>
    GameModeEnum GetAwaitedMode()
    {
        if (data.gameMode != GameModeEnum.Unknown) return data.gameMode;
        if (!string.IsNullOrEmpty(scenarioService.MissionPvP)) return GameModeEnum.Default;
        return string.IsNullOrEmpty(scenarioService.MissionPvE) ? GameModeEnum.Unknown : GameModeEnum.PvE;
    }

    /// <summary>Looks at the match, not at its events: the first one may be loading or running already.</summary>
    async Task ServeSurvivalMatches(CancellationToken token)
    {
        GameModel? served = null;
        while (true)
        {
            // A match counts once its level is there. The comparison with the last one served
            // keeps the scripts from starting twice in the same match.
            await Wait.Until(() => IsSurvival && gameService.CurrentGame is { Level: not null } game && game != served, token);
            served = gameService.CurrentGame!;
            await Serve(served, token);
        }
    }

    async Task Serve(GameModel game, CancellationToken token)
    {
        // Ties the scripts and the three waits below to this match, while cancelling the step
        // still stops them too.
        using var match = CancellationTokenSource.CreateLinkedTokenSource(token);
        using var scenario = new LocalPveTutorialScenario();
        // The scenario is made with new, so its dependencies have to be injected before it runs.
        TheGame.Inject(scenario);
        RunScripts(scenario, match.Token).Forget();
        // Whichever comes first ends the match. The last condition also notices a match that was
        // replaced or dropped without either event.
        await Task.WhenAny(
            eventDispatcher.WaitTrigger<OnGameEnd>(match.Token),
            eventDispatcher.WaitTrigger<OnRestart>(match.Token),
            Wait.Until(() => gameService.CurrentGame != game, match.Token));
        // Disposing of the source would not cancel it; this call stops the scripts and the waits
        // that are left.
        match.Cancel();
    }

    /// <summary>
    /// Asks the server for the steps first; a missing answer is an exception, not an empty script.
    /// </summary>
    async Task RunScripts(LocalPveTutorialScenario scenario, CancellationToken token)
    {
        var flags = await commandServer.SendCommandAndWait<GetPveTutorialCommand, OnGetPveTutorialCommand>(token)
            ?? throw new InvalidDataException("The flags of the survival scripts can't be read");
        await scenario.Run(flags.steps, token);
    }
}

public sealed class StartMissionStepData : TutorialData.TutorialStepData
{
    /// <summary>Of the match that has to be won; without it, that of the pending mission.</summary>
    [DataName("game_mode")] public GameModeEnum gameMode;
    /// <summary>
    /// Read only by Start, so it has no effect without a forced start.
    /// </summary>
    [DataName("item")] public string missionId = "";
    /// <summary>The mission does not wait for the start button.</summary>
    [DataName("force_start")] public bool forceStart;
}
