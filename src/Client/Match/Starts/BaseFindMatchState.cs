using Engine;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Settings;
using Halden.Match.Commands;

namespace Halden.Match.Starts;

/// <summary>A way into a match for which the server looks for an opponent: first it names him, then the match.</summary>
public abstract class BaseFindMatchState : BaseStartMatchState
{
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly UserController userController = null!;

    /// <summary>Reads whom the server has found and tells everybody.</summary>
    protected (MatchModel Match, GameModel Game) MeetOpponent(OnFindEnemyCommand? found)
    {
        var match = new MatchModel(found ?? throw new InvalidDataException("The opponent can't be read"));
        var game = new GameModel
        {
            GameId = match.MatchId,
            MatchStartRealTime = clock.Real,
            StartMatchDelay = serverSettingsService.GetMatchStartDelay(GameModeEnum.Default),
            PlayerId = userController.UserId,
            PlayerIds = [userController.UserId, match.OpponentId],
            HasBot = found.HasBot,
        };
        eventDispatcher.Trigger<OnOpponentFound>();
        return (match, game);
    }

    /// <summary>Agrees to the match and waits until it stands.</summary>
    protected async Task Join(MatchModel match, GameModel game, CancellationToken token)
    {
        var created = await Ask<OnMatchCreatedCommand>(new StartMatchCommand { key = match.MatchId }, token);
        match.SetConnection(created.data.backend.host, created.data.backend.id, created.data.matchKey);
        game.MapId = created.data.mapId;
        gameService.SetMatchMakingInfo(match);
        gameService.SetGameInfo(game);
    }
}
