/*
 * Waits for the end of a running match and announces it with a single OnGameEnd. The finish brings
 * the winner, the destroy brings the rating changes, and whichever comes second calls End. Load
 * replays what the starting state has stored in MatchInfo, through the same handlers that serve
 * live commands. Alongside, the state watches the rewards for a casino token, which decides
 * whether the slots have to be shown.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Services.Audio;
using Halden.Ui;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>A match is being played. The game server ends it in two steps, in any order: who has won, and what changes by it.</summary>
public sealed class GameState : FlowState
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly RewardsController rewardsController = null!;

    /// <summary>
    /// Stays at noPlayer until a finish comes, so an end without one has no winner.
    /// </summary>
    PlayerId winnerId;
    /// <summary>
    /// Both waits start as true. If the destroy comes first, it clears its own flag and finds the
    /// finish still awaited, so nothing ends; the finish then finds the destroy done and calls End.
    /// </summary>
    bool waitMatchFinish, waitMatchDestroy, hasCasinoTokenReward, isEnded;

    public override Type[] Transitions => [typeof(RestartState), typeof(LoadMainMenuState), typeof(LoadGameState)];
    protected override string Area => "game state";

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== GAME STATE ===");
        winnerId = Constants.noPlayer;
        waitMatchFinish = true;
        waitMatchDestroy = true;
        hasCasinoTokenReward = false;
        isEnded = false;
        eventDispatcher.Subscribe<OnRewardsReceived>(OnRewardsReceived);
        commandServer.RegisterHandler<OnMatchFinishCommand>(OnMatchFinishCommand);
        commandServer.RegisterHandler<OnMatchDestroyCommand>(OnMatchDestroyCommand);
        commandServer.RegisterHandler<OnPveMatchDestroyCommand>(OnPveMatchDestroyCommand);
        audioController.PlayMusic(AudioListEnum.Battle);
        guiController.CloseAll(UILayerEnum.Main);
        EngineConsole.Log("Wait match finish and destroy...");
        base.Enter(prevState, args);
    }

    public override void Exit(State? nextState, object[] args)
    {
        base.Exit(nextState, args);
        eventDispatcher.Unsubscribe<OnRewardsReceived>(OnRewardsReceived);
        commandServer.UnregisterHandler<OnMatchFinishCommand>(OnMatchFinishCommand);
        commandServer.UnregisterHandler<OnMatchDestroyCommand>(OnMatchDestroyCommand);
        commandServer.UnregisterHandler<OnPveMatchDestroyCommand>(OnPveMatchDestroyCommand);
    }

    /// <summary>Handles what came while the match was loading. It waits a frame, until the battle's own state is entered too.</summary>
    protected override async Task Load(CancellationToken token)
    {
        await Wait.NextFrame(token);
        // Rewards may have arrived before Enter subscribed, so they are checked once without an
        // event.
        OnRewardsReceived();
        // The finish goes first so that the winner is known when a stored destroy ends the match.
        // This matters most for a training, which the destroy ends on its own.
        if (gameService.MatchInfo?.Finish is { } finish) OnMatchFinishCommand(finish);
        if (gameService.MatchInfo?.Destroy is { } destroy) OnMatchDestroyCommand(destroy);
        if (gameService.MatchInfo?.PveDestroy is { } pveDestroy) OnPveMatchDestroyCommand(pveDestroy);
    }

    void OnMatchFinishCommand(OnMatchFinishCommand ev)
    {
        // Only a PvE match takes its result from the finish, namely the time played; its destroy
        // command carries no ratings into the result.
        if (gameService.GameMode == GameModeEnum.PvE) gameService.SetMatchResultInfo(new MatchModel.PveResults(ev.inGameTime));
        waitMatchFinish = false;
        winnerId = ev.winnerId;
        gameService.SetMatchFinished();
        if (!waitMatchDestroy) End(winnerId, immediate: false);
    }

    void OnMatchDestroyCommand(OnMatchDestroyCommand ev)
    {
        // Stored before End, so that those who hear OnGameEnd find the rating changes in place.
        gameService.SetMatchResultInfo(FindDelta(ev, gameService.PlayerId, "a player"), FindDelta(ev, gameService.EnemyId, "an enemy"));
        waitMatchDestroy = false;
        // A training doesn't wait for a finish.
        if (!waitMatchFinish || gameService.GameMode == GameModeEnum.Training) End(winnerId, immediate: false);
    }

    void OnPveMatchDestroyCommand(OnPveMatchDestroyCommand ev)
    {
        waitMatchDestroy = false;
        // A frozen match ends at once and without a winner, even if a finish has named one.
        if (ev.result == MatchResultEnum.Frozen) End(Constants.noPlayer, immediate: true);
        else if (!waitMatchFinish) End(winnerId, immediate: false);
    }

    void End(PlayerId winner, bool immediate)
    {
        // A stored command and a live one may both lead here, or a frozen end may be followed by a
        // finish; only the first call counts.
        if (isEnded) return;
        isEnded = true;
        gameService.SetMatchFinished(); // A training has no other news of its end, after which its connection may close.
        eventDispatcher.Trigger(new OnGameEnd(winner, immediate));
    }

    void OnRewardsReceived()
    {
        // Once a token is found the answer stays yes for this match, and later rewards are not
        // searched again.
        if (hasCasinoTokenReward) return;
        hasCasinoTokenReward = rewardsController.GetMatchRewards()
            .Any(item => item is { type: RewardTypeEnum.Currency, currencyItem: CurrencyTypeEnum.CasinoToken });
        gameService.RequireShowSlots = hasCasinoTokenReward;
    }

    /// <summary>
    /// A player missing from the table counts as unchanged, with a warning in the log, so the match
    /// can still end.
    /// </summary>
    static int FindDelta(OnMatchDestroyCommand ev, PlayerId playerId, string whose)
    {
        if (ev.ratingDeltas.TryGetValue(playerId, out int delta)) return delta;
        EngineConsole.LogWarning($"Failed to get {whose} rating");
        return 0;
    }
}
