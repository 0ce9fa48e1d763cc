/*
 * Loads the table of rewards and answers from it with the picture's path for an id and a style.
 * Before LoadService has finished the table is empty and any id gives null, which GetCurrencyIcon
 * takes as its cue to ask the wallet.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Quillfen.Stratum.Logging;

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
        // An entry that is present but has null data counts as unknown too.
        if (rewards.GetValueOrDefault(rewardId) is not { } reward) return null;
        switch (type)
        {
            case RewardIconTypeEnum.Default: return reward.defaultIconPath;
            case RewardIconTypeEnum.Mini: return reward.miniIconPath;
            case RewardIconTypeEnum.NoBackground: return reward.noBackgroundPath;
            default:
                EngineConsole.LogError("Unknown reward icon type " + type);
                return null;
        }
    }
}
