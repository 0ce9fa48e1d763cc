using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Cards.Rewards;

public sealed class RewardsService : IService
{
    [ZInject] readonly GameDictionaryFactory factory = null!;

    Dictionary<string, RewardData?> rewards = [];

    public async Task LoadService(CancellationToken token) =>
        rewards = (await factory.SpawnAsync<string, RewardData>("rewards", token)).Data;

    /// <summary>The key of the picture; null for an unknown reward.</summary>
    public string? GetIcon(string rewardId, RewardIconTypeEnum type)
    {
        var reward = rewards.GetValueOrDefault(rewardId);
        return type switch
        {
            RewardIconTypeEnum.Mini => reward?.miniIconPath,
            RewardIconTypeEnum.NoBackground => reward?.noBackgroundPath,
            _ => reward?.defaultIconPath,
        };
    }
}
