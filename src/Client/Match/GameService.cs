/*
 * Keeps the state of the current match: its model, the match making answer, the mode, the mission
 * and both players. SetGameMode and, where the opponent comes from match making,
 * SetMatchMakingInfo have to run before SetGameInfo, which reads their values to build the enemy.
 * SetCustomDeck and the result setters then add to what is there, until ResetGameInfo drops it.
 * Many getters read CurrentGame or MatchInfo without a check and throw while these are null, so
 * HasGame, IsValidGame and HasMatchInfo are there to ask first.
 */
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Profile;
using Halden.Scenarios;
using Halden.Services.Localization;
using Quillfen.Stratum.Logging;

namespace Halden.Match;

/// <summary>The match that is played, or about to be: menu and battle both look here.</summary>
public sealed class GameService : IDefaultBindGlobal
{
    const string unknown = "<unknown>";
    /// <summary>
    /// The rating of a mission's enemy when neither the mission nor match making gives one.
    /// </summary>
    const int missionRating = 30;

    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    [ZInject] readonly UserController userController = null!;

    /// <summary>
    /// Filled by SetGameInfo with the local player and the enemy, and emptied by ResetGameInfo.
    /// </summary>
    Dictionary<PlayerId, PlayerModel> players = [];
    string missionId = "";

    /// <summary>None between matches.</summary>
    public GameModel? CurrentGame { get; set; }
    public GameModeEnum GameMode { get; set; }
    /// <summary>What match making says of the match. Null until it has answered, and when the match does not come about.</summary>
    public MatchModel? MatchInfo { get; private set; }
    /// <summary>The server has reported the end of the match.</summary>
    public bool IsMatchFinished { get; set; }
    /// <summary>The match brought tokens: the menu opens the slot machine.</summary>
    public bool RequireShowSlots { get; set; }

    public bool HasGame => CurrentGame != null;
    /// <summary>
    /// False as well when there is no match, so it can be asked at any time.
    /// </summary>
    public bool IsValidGame => CurrentGame?.IsValid == true;
    public bool HasMatchInfo => MatchInfo != null;
    /// <summary>The player builds a training's board, of which no server knows yet.</summary>
    public bool IsPreparingTraining => GameMode == GameModeEnum.Training && HasGame && !HasMatchInfo;
    public bool IsMission => missionId != "";

    // The following need a match.

    public PlayerId PlayerId => CurrentGame!.PlayerId;
    public PlayerId EnemyId => CurrentGame!.EnemyId;
    public bool IsFogEnabled => CurrentGame!.HasFoG;
    public bool HasTimeLimit => !CurrentGame!.NoTimeLimit;
    public bool EnemyIsBot() => CurrentGame!.HasBot;

    // The following need what match making says.

    public long MatchId => MatchInfo!.MatchId;
    public string ServerAddress => MatchInfo!.ServerAddress;
    public string Backend => MatchInfo!.Backend;
    public string AuthString => MatchInfo!.AuthString;
    public int PlayerRatingResultDelta => MatchInfo!.PlayerRatingResultDelta;
    public int EnemyRatingResultDelta => MatchInfo!.EnemyRatingResultDelta;
    /// <summary>
    /// Ask this before PveMatchResultTime, which throws while there are no results. It needs
    /// MatchInfo itself.
    /// </summary>
    public bool HasPveMatchResultTime => MatchInfo!.PveMatchResults != null;
    public float PveMatchResultTime => MatchInfo!.PveMatchResults!.GameTime;

    public PlayerModel GetPlayer() => GetPlayer(PlayerId);
    public PlayerModel GetEnemy() => GetPlayer(EnemyId);
    /// <summary>
    /// Throws for any id before SetGameInfo has run and after ResetGameInfo.
    /// </summary>
    public PlayerModel GetPlayer(PlayerId playerId) => players.GetValueOrDefault(playerId) ?? throw new ArgumentException($"Player {playerId} not found");

    /// <summary>What a player fights with; null when the client does not know it.</summary>
    public DeckModel? GetDeck(PlayerId playerId)
    {
        // Every player gets all playable cards here, the opponent included, and no match is needed
        // for it.
        if (GameMode == GameModeEnum.Training || settings.allCardsInDeck) return new([.. cardService.GetPlayableCardsSync().Select(card => card.Id)]);
        // Null for the opponent makes GameDeckController leave him without a hand.
        return playerId == PlayerId ? new(CurrentGame!.CustomPlayerDeck, CurrentGame.CustomBonusCard) : null;
    }

    /// <summary>As the local player sees it.</summary>
    public GameResultEnum GetResult(PlayerId winner) =>
        winner == PlayerId ? GameResultEnum.Win : winner == EnemyId ? GameResultEnum.Lose : GameResultEnum.Draw;

    /// <param name="missionId">Null for a match without a script.</param>
    public void SetGameMode(GameModeEnum gameMode, string? missionId = null)
    {
        GameMode = gameMode;
        // A call without a mission also ends an earlier one: the old id is overwritten and
        // IsMission turns false.
        this.missionId = missionId ?? "";
    }

    public void SetMatchMakingInfo(MatchModel? model)
    {
        MatchInfo = model;
        // Rewards are expected only when there is a match; null merely clears the answer.
        if (model != null) rewardsController.ExpectMatchRewards();
    }

    /// <summary>Begins a match. What match making says of the opponent must be known by then.</summary>
    public void SetGameInfo(GameModel model)
    {
        EngineConsole.Log($"Set game info: {model}");
        // The level of the previous match is released here, before its model is replaced. Pass a
        // new model, because setting the current one again would dispose its own level.
        CurrentGame?.Level?.Dispose();
        // These cards come from the active deck of the profile. GetDeck does not read them:
        // outside a training it returns what SetCustomDeck stored.
        var player = new PlayerModel(model.PlayerId, userController.Nickname, userController.Rating, deckService.GetActiveDeck().Cards);
        // This can throw, and it runs before players and CurrentGame are assigned, so both keep
        // their former values in that case.
        var enemy = CreateEnemy(model);
        // The enemy is stored under the id CreateEnemy gave him, in some modes Constants.enemy.
        // GetEnemy looks for the model's EnemyId, so the two have to agree.
        players = new() { [player.PlayerId] = player, [enemy.PlayerId] = enemy };
        CurrentGame = model;
        IsMatchFinished = false;
    }

    public void SetCustomDeck(CardId[] deck, CardId bonusCard)
    {
        // Needs SetGameInfo first. GameDeckController reads the deck at OnGameInitialized; a later
        // call does not change hands that are already dealt.
        CurrentGame!.CustomPlayerDeck = deck;
        CurrentGame.CustomBonusCard = bonusCard;
    }

    public void SetMatchFinished() => IsMatchFinished = true;

    public void SetMatchResultInfo(int playerRatingDelta, int enemyRatingDelta)
    {
        // Stored in MatchInfo, so the deltas are lost with ResetGameInfo and have to be read
        // before it.
        MatchInfo!.PlayerRatingResultDelta = playerRatingDelta;
        MatchInfo.EnemyRatingResultDelta = enemyRatingDelta;
    }

    public void SetMatchResultInfo(MatchModel.PveResults pveResults) => MatchInfo!.PveMatchResults = pveResults;

    public void ResetGameInfo()
    {
        EngineConsole.Log("Reset game info");
        // Without a match nothing is disposed, so a repeated call does no harm. GameMode, the
        // mission, IsMatchFinished and RequireShowSlots keep their values.
        CurrentGame?.Level?.Dispose();
        CurrentGame = null;
        MatchInfo = null;
        players = [];
    }

    string Coach => localizationService.LocalizedOrKey("practice_coach");

    PlayerModel CreateEnemy(GameModel model)
    {
        // Checked before the modes, so that a mission played as Practice gets the mission's enemy
        // and not the coach. A PvE mission goes on to the switch and gets the nameless one.
        if (IsMission && GameMode != GameModeEnum.PvE) return CreateMissionEnemy(model);
        // Default and Guild cannot do without match making's answer. The card list of the enemy is
        // left empty in each mode.
        return GameMode switch
        {
            GameModeEnum.Default or GameModeEnum.Guild => MatchInfo != null
                ? new(model.EnemyId, MatchInfo.OpponentNickname, MatchInfo.OpponentRating, [])
                : throw new InvalidOperationException("Can't get opponent: No match info"),
            GameModeEnum.Practice => new(Constants.enemy, Coach, userController.Rating, []),
            GameModeEnum.DebugRoom or GameModeEnum.Training or GameModeEnum.PvE => new(Constants.enemy, unknown, 0, []),
            _ => throw new NotImplementedException($"Unknown game mode: {GameMode}"),
        };
    }

    PlayerModel CreateMissionEnemy(GameModel model)
    {
        var mission = scenarioService.GetMission(missionId)!;
        // The mission's own name wins, then the one from match making, then the coach. MatchInfo
        // is read only if the mission names nobody, and must be set then.
        string name = mission.BotName != "" ? localizationService.LocalizedOrKey(mission.BotName)
            : MatchInfo!.OpponentNickname != "" ? MatchInfo.OpponentNickname
            : Coach;
        // A BotRating of 0 counts as given, while an OpponentRating of 0 does not. With -1 and
        // 1200 the result is 1200, with -1 and 0 it is 30, and with 0 and 1200 it is 0.
        int rating = mission.BotRating >= 0 ? mission.BotRating : MatchInfo!.OpponentRating >= 1 ? MatchInfo.OpponentRating : missionRating;
        return new(model.EnemyId, name, rating, []);
    }
}
