using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Combat.Biomes;
using Halden.Common;
using Halden.Net;
using Halden.SignIn;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Data.Profile;

/// <summary>The player's profile as the server last sent it, with what was earned since; and the profiles of others.</summary>
public sealed class UserController : IService, IInitializable, IDisposable
{
    public const int LongestNickname = 20;
    const int notSynced = -1;

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly IKinlayConnect kinlayConnect = null!;
    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;

    // The players of the reply that is being handed out; those who wait may ask for more of them meanwhile.
    readonly Dictionary<long, UserInfo> users = [];
    // Each stays until its own reply has come, also when the reply to another has completed it.
    readonly List<ProfileRequest> requests = [];
    PlayerLevels levels = null!;
    int totalExp = notSynced;

    public PlayerId UserId => kinlayConnect.UserId;
    public string Nickname { get; private set; } = "Default";
    public string LobbyName { get; private set; } = "Default";
    public string? LeagueId { get; private set; }
    public int Rating { get; private set; } = notSynced;
    public int FallproofRating { get; private set; } = notSynced;
    public int MaxRating { get; private set; } = notSynced;
    public int Level { get; private set; } = notSynced;
    public CardId[] LastDeck { get; private set; } = [];
    public CardId[] LastDeckPvE { get; private set; } = [];
    public CardId[] LastDeckPvP { get; private set; } = [];

    public void Initialize()
    {
        commandServer.RegisterHandler<OnSyncUserCommand>(OnSyncUserCommand);
        commandServer.RegisterHandler<OnUserInfoCommand>(OnUserInfoCommand);
    }

    public void Dispose()
    {
        commandServer.UnregisterHandler<OnSyncUserCommand>(OnSyncUserCommand);
        commandServer.UnregisterHandler<OnUserInfoCommand>(OnUserInfoCommand);
    }

    public async Task LoadService(CancellationToken token)
    {
        // Nobody answers what was asked before a restart.
        requests.Clear();
        levels = new((await gameDictionaryFactory.SpawnAsync<PlayerLevelData>("player_level", token)).Data);
    }

    public void SetNickname(string nick)
    {
        Nickname = nick;
        LobbyName = "";
        commandServer.SendCommandAndForget(new SaveUserCommand { name = nick });
        eventDispatcher.Trigger<OnUserUpdated>();
    }

    public int GetUserLevelByTotalExp(int amount) => levels.GetLevel(amount);
    public int GetUserExpByTotal(int amount) => levels.GetExpWithinLevel(amount);
    public int GetReqExpForLevel(int level) => levels.GetReqExp(level);
    public bool IsMaxLevel(int level) => levels.IsMax(level);
    public bool IsMaxLevel() => IsMaxLevel(Level);
    public int GetUserReqExp() => GetReqExpForLevel(IsMaxLevel() ? Level : Level + 1);
    public int GetUserTotalExp() => totalExp;

    /// <summary>Experience out of a reward, added before the server sends the profile again.</summary>
    public void AddPlayerExp(int amount)
    {
        while (amount > 0)
        {
            int left = GetReqExpForLevel(Level + 1) - GetUserExpByTotal(totalExp);
            if (amount < left)
            {
                EngineConsole.Log($"Add user exp {amount} (total {totalExp}, level {Level})");
                totalExp += amount;
                break;
            }
            totalExp += left;
            Level++;
            EngineConsole.Log($"Add user exp {left}. Level up to {Level}!");
            amount -= left;
        }
        eventDispatcher.Trigger<OnUserUpdated>();
    }

    public UserProfileModel GetSelfProfileModel() =>
        new(UserId, Nickname, LeagueId ?? "", Level, Rating, LastDeckPvP, LastDeckPvE,
            biomeService.GetActiveBiome().BiomeId, biomeService.GetAllowedBiomeIds());

    /// <summary>Null when the server knows no such player.</summary>
    public async Task<UserProfileModel?> GetUserInfo(PlayerId userId, CancellationToken token) => (await GetUserInfo([userId], token))[0];

    /// <summary>The profiles in the order of the ids, null for a player whom the server does not know.</summary>
    public Task<UserProfileModel?[]> GetUserInfo(PlayerId[] userIds, CancellationToken token)
    {
        if (token.IsCancellationRequested) return Task.FromCanceled<UserProfileModel?[]>(token);
        if (userIds.All(id => id == UserId || users.ContainsKey(id))) return Task.FromResult(GetProfiles(userIds));
        var request = requests.Find(request => request.UserIds == userIds && !request.IsComplete);
        if (request is null)
        {
            request = new(userIds);
            requests.Add(request);
            commandServer.SendCommandAndForget(new RequestUserInfoCommand { userIds = [.. userIds] });
        }
        return request.Wait(token);
    }

    void OnSyncUserCommand(OnSyncUserCommand command)
    {
        var data = command.data;
        Nickname = data.nickname;
        LobbyName = data.lobbyName;
        LeagueId = data.leagueId;
        LastDeck = data.lastDeck;
        LastDeckPvE = data.lastDeckPvE;
        LastDeckPvP = data.lastDeckPvP;
        Level = data.level;
        totalExp = data.exp;
        rewardsController.DropWaiting(RewardTypeEnum.PlayerExp);
        Rating = data.rating;
        MaxRating = data.maxRating;
        FallproofRating = data.fallproofRating;
        biomeService.SetBiomes(data.biomes.activeBiomeId, data.biomes.allowedBiomeIds);
        eventDispatcher.Trigger<OnUserUpdated>();
    }

    void OnUserInfoCommand(OnUserInfoCommand command)
    {
        foreach (var user in command.data) users[user.userId] = user;
        var answered = requests.FindAll(request => request.UserIds.All(id => users.ContainsKey(id)));
        // Replies come in order and leave out unknown players, so this one is for the oldest request that names all it holds.
        if (requests.Find(request => command.data.All(user => request.UserIds.Contains(user.userId))) is { } own)
        {
            requests.Remove(own);
            answered.Add(own);
        }
        foreach (var request in answered) request.Complete(GetProfiles(request.UserIds));
        users.Clear();
    }

    UserProfileModel?[] GetProfiles(PlayerId[] userIds) =>
        [.. userIds.Select(id => users.TryGetValue(id, out var user) ? new UserProfileModel(user) : id == UserId ? GetSelfProfileModel() : null)];
}
