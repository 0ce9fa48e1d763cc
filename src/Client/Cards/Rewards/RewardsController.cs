using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Net;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Cards.Rewards;

/// <summary>
/// What the player was given and has not seen yet, in groups: the contents of each chest, and all else.
/// Whoever shows a group adds it to what the player owns.
/// </summary>
public sealed partial class RewardsController : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    readonly List<RewardInfo> rewardsQueue = [];
    readonly Dictionary<string, Queue<long>> chestsAd = [];
    /// <summary>The chest whose contents are coming, over any number of commands.</summary>
    string? waitChestId;

    public void Initialize()
    {
        commandServer.RegisterHandler<OnApplyRewardCommand>(OnApplyRewardCommand);
        commandServer.RegisterHandler<OnChestAdAvailableCommand>(OnChestAdAvailableCommand);
        eventDispatcher.Subscribe<OnRestart>(OnRestart);
    }

    public void Dispose()
    {
        commandServer.UnregisterHandler<OnApplyRewardCommand>(OnApplyRewardCommand);
        commandServer.UnregisterHandler<OnChestAdAvailableCommand>(OnChestAdAvailableCommand);
        eventDispatcher.Unsubscribe<OnRestart>(OnRestart);
    }

    /// <summary>Takes the next group; false when nothing waits.</summary>
    /// <param name="chestId">Null for a group that is no chest's.</param>
    public bool PullRewards(out ItemData[] output, out string? chestId)
    {
        string? id = chestId = rewardsQueue.FirstOrDefault()?.ChestId;
        output = [.. rewardsQueue.TakeWhile(info => info.ChestId == id).Select(info => info.Reward)];
        if (output.Length == 0) return false;
        rewardsQueue.RemoveRange(0, output.Length);
        EngineConsole.Log($"Pull {output.Length} rewards");
        return true;
    }

    /// <summary>All that waits, for whoever only looks.</summary>
    public IEnumerable<ItemData> GetPoolRewards() => rewardsQueue.Select(info => info.Reward);

    /// <summary>Pays for one advert; null when there is none for this chest.</summary>
    public long? TakeChestAdKey(string chestId) => chestsAd.TryGetValue(chestId, out var keys) && keys.TryDequeue(out long key) ? key : null;

    void OnApplyRewardCommand(OnApplyRewardCommand command)
    {
        if (command.isSilent)
        {
            userInventoryController.AddItems(command.items);
            return;
        }
        RewardInfo[] received = [.. command.items.Select(Receive).OfType<RewardInfo>()];
        if (received.Length == 0) return;
        rewardsQueue.AddRange(received.OrderBy(info => info.IsOfChest));
        eventDispatcher.Trigger<OnRewardsReceived>();
    }

    /// <summary>None for what only opens or closes a chest's group.</summary>
    RewardInfo? Receive(ItemData item)
    {
        switch (item.type)
        {
            case RewardTypeEnum.ChestStart when waitChestId == null:
                waitChestId = item.item;
                return new(new() { type = RewardTypeEnum.Chest, item = item.item, count = item.count }, waitChestId);
            case RewardTypeEnum.ChestStart:
                EngineConsole.LogError($"Failed to receive chest: Already chest with id {waitChestId}");
                return null;
            case RewardTypeEnum.ChestEnd when waitChestId == null:
                EngineConsole.LogError($"Failed to receive chest: No chest for {item.item}");
                return null;
            case RewardTypeEnum.ChestEnd:
                if (item.item == waitChestId) waitChestId = null;
                else EngineConsole.LogError($"Failed to receive chest: Failed to link {item.item} to {waitChestId}");
                return null;
            default:
                return new(item, waitChestId);
        }
    }

    void OnChestAdAvailableCommand(OnChestAdAvailableCommand command)
    {
        if (!chestsAd.TryGetValue(command.chestId, out var keys)) chestsAd.Add(command.chestId, keys = []);
        keys.Enqueue(command.key);
    }

    void OnRestart()
    {
        rewardsQueue.Clear();
        chestsAd.Clear();
        waitChestId = null;
    }

    sealed record RewardInfo(ItemData Reward, string? ChestId)
    {
        /// <summary>These come after the loose ones of their batch.</summary>
        public bool IsOfChest => ChestId != null || Reward.type == RewardTypeEnum.Chest;
    }
}

/// <summary>Something to show has come.</summary>
public sealed class OnRewardsReceived;
