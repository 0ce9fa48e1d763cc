using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Profile;

namespace Halden.Guilds;

public sealed class GuildService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly UserController userController = null!;

    GuildConfigData config = new();

    /// <summary>That of the player; null for none.</summary>
    public GuildModel? CurrentGuild { get; set; }

    public async Task LoadService(CancellationToken token) =>
        config = (await gameDictionaryFactory.SpawnAsync<GuildConfigData>("guilds", token)).Data;

    public bool IsGuildsUnlocked() => userController.Rating >= config.unlockRating;
    public ItemData[] GetCreatePrice() => [new(CurrencyTypeEnum.Soft, config.createPrice)];
}
