/*
 * Asks the server for the unfinished match by the key that PvpService keeps, stores the match and
 * its description, and opens the scene. The base class then switches to GameState when the game
 * starts. If the match is gone, the game restarts without the base class's window.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Match.Commands;
using Halden.Ui.Load;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>Leads back into a match that still runs on the servers.</summary>
public sealed class ResumePvPState : BaseStartMatchState
{
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly PvpService pvpService = null!;
    [ZInject] readonly SceneController sceneController = null!;
    [ZInject] readonly UserController userController = null!;

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState)];

    public override void Exit(State? nextState, object[] args)
    {
        // The key is forgotten however the state is left, so the same match isn't offered for
        // resuming again.
        pvpService.ResetPvpMatch();
        base.Exit(nextState, args);
    }

    /// <summary>The match has ended meanwhile, which is nobody's failure. A restart fetches what it has brought, and leads to the menu.</summary>
    protected override void OnFindMatchCanceled()
    {
        DropMatch();
        globalStateController.Restart();
    }

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== RESUME PVP STATE ===");
        gameService.SetGameMode(GameModeEnum.Default);
        await loadPresenter.LoadAndShowWindow(token);
        // The key must be present, so this state is only for a player with an unfinished match.
        var answer = await Ask<OnResumePvPMatchCommand>(new ResumePvPMatchCommand { matchKey = pvpService.NotFinishedMatchKey! }, token);
        var match = new MatchModel(answer);
        match.SetConnection(answer.data.backend.host, answer.data.backend.id, answer.data.matchKey);
        // Nothing is awaited between the answer and this call: a finish that follows directly is
        // kept only if MatchInfo is already set.
        gameService.SetMatchMakingInfo(match);
        gameService.SetGameInfo(new()
        {
            GameId = match.MatchId,
            MatchStartRealTime = clock.Real,
            PlayerId = userController.UserId,
            PlayerIds = [userController.UserId, match.OpponentId],
            MapId = answer.data.mapId,
            HasBot = answer.data.opponent.isBot,
            IsPvPResume = true,
        });
        await sceneController.ChangeScene("game", silent: false);
    }
}
