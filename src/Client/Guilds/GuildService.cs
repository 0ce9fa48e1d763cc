using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Profile;
using Quillfen.Stratum.Events;

namespace Halden.Guilds;

/// <summary>The player's guild with its chat, and the guilds that are recommended to him.</summary>
public sealed class GuildService : IService
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly UserController userController = null!;

    readonly OrderedDictionary<long, GuildChatMessageModel> chatMessages = [];
    GuildConfigData config = new();
    GuildModel? currentGuild;
    GuildModel[] recommendedGuilds = [];

    public int UnlockRating => config.unlockRating;

    public async Task LoadService(CancellationToken token)
    {
        // After a restart the history comes again, and the player may be another one.
        currentGuild = null;
        recommendedGuilds = [];
        ClearChatMessages();
        config = (await gameDictionaryFactory.SpawnAsync<GuildConfigData>("guilds", token)).Data;
    }

    public bool IsGuildsUnlocked() => userController.Rating >= config.unlockRating;
    public ItemData[] GetCreatePrice() => [new(CurrencyTypeEnum.Soft, config.createPrice)];

    /// <summary>Null while the player has none, or it is not known yet.</summary>
    public GuildModel? GetUserGuild() => currentGuild;
    public void SetUserGuild(GuildModel? guild) => currentGuild = guild;

    public GuildModel[] GetRecommendedGuilds() => recommendedGuilds;
    public void SetRecommendedGuilds(GuildModel[] guilds) => recommendedGuilds = guilds;

    /// <summary>False when its id is taken; the first message stays.</summary>
    public bool AddChatMessage(GuildChatMessageModel message) => chatMessages.TryAdd(message.Id, message);
    public GuildChatMessageModel? GetChatMessage(long id) => chatMessages.GetValueOrDefault(id);

    /// <summary>In the order in which they came. It is no copy.</summary>
    public IEnumerable<GuildChatMessageModel> GetAllMessages() => chatMessages.Values;

    public void ClearChatMessages() => chatMessages.Clear();

    public void RewriteMsg(long id, string text)
    {
        if (GetChatMessage(id) is not { } message) return;
        chatMessages[id] = message with { Message = text };
        eventDispatcher.Trigger(new OnGuildChatMessageChanged(id));
    }

    public void RemoveMsg(long id)
    {
        chatMessages.Remove(id);
        eventDispatcher.Trigger(new OnGuildChatMessageDelete(id));
    }
}
