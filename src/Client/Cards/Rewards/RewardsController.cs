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
    /// <summary>What was taken out of the queue and is not added to what the player owns yet: he may be looking at it.</summary>
    readonly List<ItemData> pulled = [];
    readonly Dictionary<string, Queue<long>> chestsAd = [];
    /// <summary>The chest whose contents are coming, over any number of commands.</summary>
    ChestGroup? waitChest;
    int receivedBeforeMatch;

    /// <summary>Counts the commands that brought something to show.</summary>
    public int ReceivedBatches { get; private set; }

    public void Initialize()
    {
        commandServer.RegisterHandler<OnApplyRewardCommand>(OnApplyRewardCommand);
        commandServer.RegisterHandler<OnChestAdAvailableCommand>(OnChestAdAvailableCommand);
        eventDispatcher.Subscribe<OnRestart>(Clear);
    }

    public void Dispose()
    {
        commandServer.UnregisterHandler<OnApplyRewardCommand>(OnApplyRewardCommand);
        commandServer.UnregisterHandler<OnChestAdAvailableCommand>(OnChestAdAvailableCommand);
        eventDispatcher.Unsubscribe<OnRestart>(Clear);
    }

    /// <summary>Takes the next group; false when nothing waits.</summary>
    /// <param name="chestId">Null for a group that is no chest's.</param>
    public bool PullRewards(out ItemData[] output, out string? chestId) => Pull(rewardsQueue, out output, out chestId);

    /// <summary>
    /// Takes the rewards that have arrived since a chest was opened: loose ones and more of that chest's own.
    /// Those of a further chest stay in the queue, even if it is of the same kind, and so does what no chest can show.
    /// </summary>
    /// <param name="since">The number of batches when it was opened.</param>
    public ItemData[] PullRewards(string chestId, int since) => Take(
        from info in rewardsQueue
        where info.Batch > since && info.Reward.type is RewardTypeEnum.Currency or RewardTypeEnum.CardExp
        let isFurtherChest = rewardsQueue.Any(other => other.Chest == info.Chest && other.Reward.type == RewardTypeEnum.Chest)
        where info.Chest == null || (info.Chest.Id == chestId && !isFurtherChest)
        select info);

    /// <summary>Takes each batch that has something from one of these sources.</summary>
    public ItemData[] PullRewards(RewardSourceEnum[] sources)
    {
        int[] batches = [.. rewardsQueue.Where(info => sources.Contains(info.Reward.sourceType)).Select(info => info.Batch)];
        return Take(rewardsQueue.Where(info => batches.Contains(info.Batch)));
    }

    /// <summary>A match begins. What waits by now is not its own, and stays for the home page.</summary>
    public void ExpectMatchRewards() => receivedBeforeMatch = ReceivedBatches;

    /// <summary>Takes the next group that has come since a match began.</summary>
    public bool PullMatchRewards(out ItemData[] output) => Pull(OfMatch, out output, out _);

    /// <summary>All that waits, for whoever only looks.</summary>
    public IEnumerable<ItemData> GetPoolRewards() => rewardsQueue.Select(info => info.Reward);
    public IEnumerable<ItemData> GetMatchRewards() => OfMatch.Select(info => info.Reward);

    /// <summary>A sync holds these already. It has to leave them out, for they are added when the player has seen them.</summary>
    public int CountWaiting(Func<ItemData, bool> isCounted) => GetPoolRewards().Concat(pulled).Where(isCounted).Sum(reward => reward.count);

    /// <summary>How much the player has been shown that is not added yet: all goods of a purchase are added together in the end.</summary>
    public int CountShown(RewardTypeEnum type, string? item) =>
        pulled.Where(reward => reward.type == type && reward.item == item).Sum(reward => reward.count);

    /// <summary>The player owns it now. From here on a sync may count it.</summary>
    public void EndWait(ItemData reward) => pulled.Remove(reward);

    /// <summary>For a sync that can't leave them out: they are not added again, even if the player is being shown them now.</summary>
    public void DropWaiting(RewardTypeEnum type)
    {
        rewardsQueue.RemoveAll(info => info.Reward.type == type);
        foreach (var reward in pulled.Where(reward => reward.type == type)) reward.count = 0;
    }

    /// <summary>Pays for one advert; null when there is none for this chest.</summary>
    public long? TakeChestAdKey(string chestId) => chestsAd.TryGetValue(chestId, out var keys) && keys.TryDequeue(out long key) ? key : null;

    /// <summary>Drops all that waits: the syncs of a new login hold it already.</summary>
    public void Clear()
    {
        rewardsQueue.Clear();
        pulled.Clear();
        chestsAd.Clear();
        waitChest = null;
    }

    IEnumerable<RewardInfo> OfMatch => rewardsQueue.Where(info => info.Batch > receivedBeforeMatch);

    bool Pull(IEnumerable<RewardInfo> waiting, out ItemData[] output, out string? chestId)
    {
        var chest = waiting.FirstOrDefault()?.Chest;
        chestId = chest?.Id;
        output = Take(waiting.TakeWhile(info => info.Chest == chest));
        return output.Length > 0;
    }

    void OnApplyRewardCommand(OnApplyRewardCommand command)
    {
        if (command.isSilent)
        {
            userInventoryController.AddKeptItems(command.items);
            return;
        }
        RewardInfo[] received = [.. command.items.Select(Receive).OfType<RewardInfo>()];
        if (received.Length == 0) return;
        ReceivedBatches++;
        SortRewards(received, rewardsQueue);
        eventDispatcher.Trigger<OnRewardsReceived>();
    }

    static void SortRewards(RewardInfo[] source, List<RewardInfo> dest) => dest.AddRange(source.OrderBy(info => info.IsOfChest));

    /// <summary>None for what only opens or closes a chest's group.</summary>
    RewardInfo? Receive(ItemData item)
    {
        switch (item.type)
        {
            case RewardTypeEnum.ChestStart when waitChest == null:
                waitChest = new(item.item ?? "");
                return Wait(new() { type = RewardTypeEnum.Chest, item = item.item, count = item.count });
            case RewardTypeEnum.ChestStart:
                EngineConsole.LogError($"Failed to receive chest: Already chest with id {waitChest.Id}");
                return null;
            case RewardTypeEnum.ChestEnd when waitChest == null:
                EngineConsole.LogError($"Failed to receive chest: No chest for {item.item}");
                return null;
            case RewardTypeEnum.ChestEnd:
                if (item.item == waitChest.Id) waitChest = null;
                else EngineConsole.LogError($"Failed to receive chest: Failed to link {item.item} to {waitChest.Id}");
                return null;
            default:
                return Wait(item);
        }
    }

    RewardInfo Wait(ItemData item) => new(item, waitChest, ReceivedBatches + 1);

    ItemData[] Take(IEnumerable<RewardInfo> infos)
    {
        RewardInfo[] taken = [.. infos];
        ItemData[] rewards = [.. taken.Select(info => info.Reward)];
        foreach (var info in taken) rewardsQueue.Remove(info);
        pulled.AddRange(rewards);
        if (taken.Length > 0) EngineConsole.Log($"Pull {taken.Length} rewards");
        return rewards;
    }

    void OnChestAdAvailableCommand(OnChestAdAvailableCommand command)
    {
        chestsAd.TryAdd(command.chestId, []);
        chestsAd[command.chestId].Enqueue(command.key);
    }

    sealed class ChestGroup(string id)
    {
        public string Id => id;
    }

    sealed class RewardInfo(ItemData reward, ChestGroup? chest, int batch)
    {
        public ItemData Reward => reward;
        public ChestGroup? Chest => chest;
        public int Batch => batch;

        /// <summary>These come after the loose ones of their batch.</summary>
        public bool IsOfChest => chest != null || reward.type == RewardTypeEnum.Chest;
    }
}

/// <summary>Something to show has come.</summary>
public sealed class OnRewardsReceived;
