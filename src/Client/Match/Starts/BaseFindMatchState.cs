/*
 * Follows a search through the server's messages. A named opponent makes OnFindEnemyCommand build
 * both models and ask for the match at once; OnMatchCreatedCommand then adds the connection and
 * the map, and only then hands the models to the game service. The handlers live from Enter to
 * Exit. Derived states watch HasOpponent and may override OnFindMatchCanceled, where every failure
 * ends up.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Settings;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>A way into a match for which the server looks for an opponent: first it names him, then the match.</summary>
public abstract class BaseFindMatchState : BaseStartMatchState
{
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly UserController userController = null!;

    // Both models belong to the opponent whom the server named last.
    MatchModel? matchModel;
    GameModel? gameModel;
    /// <summary>
    /// Start requests that have had neither a match nor a refusal yet. If two opponents are named
    /// in a row it is 2: the refusal of the first leaves 1 and is passed over, while the refusal of
    /// the second leaves 0 and cancels.
    /// </summary>
    int unansweredStarts;

    protected bool HasOpponent => matchModel != null;

    public override void Enter(State? prevState, object[] args)
    {
        // What an earlier visit left is cleared before a handler can run on it.
        ForgetOpponent();
        unansweredStarts = 0;
        commandServer.RegisterHandler<OnFindEnemyCommand>(OnFindEnemyCommand);
        commandServer.RegisterHandler<OnMatchCreatedCommand>(OnMatchCreatedCommand);
        errors.Received += OnError;
        base.Enter(prevState, args);
    }

    public override void Exit(State? nextState, object[] args)
    {
        commandServer.UnregisterHandler<OnFindEnemyCommand>(OnFindEnemyCommand);
        commandServer.UnregisterHandler<OnMatchCreatedCommand>(OnMatchCreatedCommand);
        errors.Received -= OnError;
        base.Exit(nextState, args);
    }

    protected void ForgetOpponent()
    {
        matchModel = null;
        gameModel = null;
    }

    /// <summary>A second opponent replaces the first, also when the match against that one is loading already.</summary>
    void OnFindEnemyCommand(OnFindEnemyCommand? found)
    {
        // The pattern also fails for a null command, null data or a null team, so one branch
        // covers them all.
        if (found is not { data.team.Length: > 0 })
        {
            EngineConsole.LogWarning("Team is empty. Bot data failed");
            OnFindMatchCanceled();
            return;
        }
        // The game service holds this model only once its match was created; before that there is
        // nothing to drop.
        if (HasOpponent && gameService.MatchInfo == matchModel) DropMatch();
        matchModel = new(found);
        gameModel = new()
        {
            GameId = matchModel.MatchId,
            MatchStartRealTime = clock.Real,
            StartMatchDelay = serverSettingsService.GetMatchStartDelay(GameModeEnum.Default),
            PlayerId = userController.UserId,
            PlayerIds = [userController.UserId, matchModel.OpponentId],
            HasBot = found.HasBot,
        };
        eventDispatcher.Trigger<OnOpponentFound>();
        // Counted before sending, so that the answer finds its request in the count.
        unansweredStarts++;
        commandServer.SendCommandAndForget(new StartMatchCommand { key = matchModel.MatchId });
    }

    void OnMatchCreatedCommand(OnMatchCreatedCommand? created)
    {
        if (unansweredStarts > 0) unansweredStarts--;
        // The answer may come after the opponent was forgotten. It still lowers the count above,
        // but starts nothing.
        if (matchModel == null || gameModel == null) return;
        if (created?.data is not { backend: not null } data)
        {
            OnFindMatchCanceled();
            return;
        }
        matchModel.SetConnection(data.backend.host, data.backend.id, data.matchKey);
        gameModel.MapId = data.mapId;
        gameService.SetMatchMakingInfo(matchModel);
        gameService.SetGameInfo(gameModel);
    }

    /// <summary>The refusal of a match that another has replaced is of no interest.</summary>
    void OnError(OnErrorMessageCommand error)
    {
        if (!error.Refuses(typeof(StartMatchCommand))) return;
        unansweredStarts--;
        if (unansweredStarts == 0 && HasOpponent) OnFindMatchCanceled();
    }
}
