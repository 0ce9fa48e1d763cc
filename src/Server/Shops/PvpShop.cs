using Halden.Common;
using Halden.Data;
using Halden.InGameEvents;
using Halden.Shops.PvpShop;
using Server.Content;
using Server.Events;
using Server.Films;
using Server.Host;
using Server.Players;
using static Halden.Shops.PvpShop.OnSyncPvpShopCommand;
using static Halden.Shops.PvpShop.PvpShopPurchaseCommand;

namespace Server.Shops;

/// <summary>Open while its event runs: matches bring badges and experience, experience opens levels, badges buy their goods.</summary>
public sealed class PvpShop
{
    readonly Chests chests;
    readonly FilmRequests films;
    readonly Rewards rewards;
    readonly PvpShopStore store;
    readonly Unlocks unlocks;
    readonly WalletStore wallets;
    readonly RecurringEvent shopEvent;
    readonly PvpShopRules rules;
    readonly int[] thresholds;

    public PvpShop(
        Chests chests, FilmRequests films, Rewards rewards, PvpShopStore store, Unlocks unlocks, WalletStore wallets,
        EventCalendar calendar, GameContent content)
    {
        this.chests = chests;
        this.films = films;
        this.rewards = rewards;
        this.store = store;
        this.unlocks = unlocks;
        this.wallets = wallets;
        rules = content.Section<PvpShopRules>("duel_shop");
        thresholds = content.Record<PvpShopEventsData>("pvp_shop").GetThresholds();
        shopEvent = calendar[InGameEventTypeEnum.PvpShop];
        shopEvent.Changed += Settle;
        shopEvent.BeforeStatus += Send;
        shopEvent.AfterStatus += SendBadges;
    }

    /// <summary>What a rated match that ends now brings.</summary>
    /// <param name="score">0 for a defeat, half for a draw, 1 for a win.</param>
    public ItemData[] EarningsOf(PlayerId player, float score)
    {
        if (!IsOpen(player)) return [];
        var earnings = score switch { 1 => rules.win, 0 => rules.loss, _ => rules.draw };
        return [new(CurrencyTypeEnum.PvpShop, earnings.badges), new(RewardTypeEnum.PvpShopExp, earnings.exp)];
    }

    /// <summary>For developers.</summary>
    public void SetExp(Client client, int exp)
    {
        if (!shopEvent.Run.IsActive) throw new Refusal("The PvP shop is closed until its next run");
        store.AddExp(client.Player, exp - store.Exp(client.Player));
        Send(client);
    }

    /// <summary>Also to a player whose rating is too low: he may reach it before his next login.</summary>
    [AtLogin]
    void Send(Client client)
    {
        if (!shopEvent.Run.IsActive) return;
        RenewGoods(client.Player);
        var levels = rules.levels.Select((goods, level) => new LevelData
        {
            rewardItems = [.. goods.Select((_, slot) => Describe(client.Player, level, slot))],
        });
        client.Send(new OnSyncPvpShopCommand { exp = store.Exp(client.Player), levels = [.. levels] });
    }

    [Answers]
    void Buy(PvpShopPurchaseCommand command, Client client)
    {
        var good = FindGood(client.Player, command.levelIndex, command.itemIndex);
        if (command.priceKey == FilmKey)
        {
            if (good is { adActionId: { } action, isAdShown: false }) RequestFilm(client, command, action, good.oneReward);
            else FilmRequests.Decline(client);
            return;
        }
        var steps = command.priceKey switch { SoftKey => good?.softPrice, HardKey => good?.hardPrice, _ => null };
        var price = steps?.prices.ElementAtOrDefault(steps.progressIndex)
            ?? throw new Refusal($"Good {command.itemIndex} of level {command.levelIndex} can't be had for '{command.priceKey}'");
        if (!good!.oneReward.All(item => chests.CanUse(client.Player, item)))
            throw new Refusal($"The player has no use for good {command.itemIndex} of level {command.levelIndex} any more") { Correction = Send };
        Sell(client, command, price, good.oneReward);
    }

    void RequestFilm(Client client, PvpShopPurchaseCommand command, string action, ItemData[] goods)
    {
        var run = shopEvent.Run;
        films.Request(client, action, onWatched: () =>
        {
            // Badges that came after the end would be left over for the next run.
            if (shopEvent.Run == run) Sell(client, command, price: [], goods);
        });
    }

    void Sell(Client client, PvpShopPurchaseCommand command, ItemData[] price, ItemData[] goods) =>
        rewards.Sell(client, price, goods,
            onPaid: () => store.AddPurchase(client.Player, command.levelIndex, command.itemIndex, command.priceKey));

    void Settle(EventRun before)
    {
        if (before.IsActive) Close(before.Number);
        if (shopEvent.Run.IsActive) Open(shopEvent.Run.Number);
    }

    /// <summary>Badges that are left become coins.</summary>
    void Close(int run)
    {
        store.PutAside(run);
        foreach (var (player, badges) in wallets.TakeFromAll(CurrencyTypeEnum.PvpShop))
        {
            store.AddCashed(run, player, badges);
            rewards.GiveAtHome(player, CoinsFor(badges));
        }
    }

    /// <summary>
    /// When the clock was ahead, the run was closed before and goes on. Then badges come back for their coins, or for as many of
    /// them as the player still has.
    /// </summary>
    void Open(int run)
    {
        store.BringBack(run);
        foreach (var (player, badges) in store.TakeCashed(run))
        {
            int returned = badges;
            if (!rewards.TakeBack(player, CoinsFor(badges)))
            {
                returned = (int)Math.Min(badges, wallets.Count(player, CurrencyTypeEnum.Soft) / rules.coinsForABadgeLeft);
                wallets.Take(player, CurrencyTypeEnum.Soft, returned * rules.coinsForABadgeLeft);
            }
            wallets.Add(player, CurrencyTypeEnum.PvpShop, returned);
        }
    }

    /// <summary>The client drops its badges with each change of the event, and does not know of those that came back.</summary>
    void SendBadges(Client client)
    {
        if (wallets.Count(client.Player, CurrencyTypeEnum.PvpShop) > 0) wallets.Send(client);
    }

    ItemData CoinsFor(int badges) => new(CurrencyTypeEnum.Soft, badges * rules.coinsForABadgeLeft);

    bool IsOpen(PlayerId player) => shopEvent.Run.IsActive && unlocks.Has(player, "pvp_shop");

    /// <summary>Null unless there is such a good and the player has reached it.</summary>
    LevelData.RewardData? FindGood(PlayerId player, int level, int slot)
    {
        if (!IsOpen(player) || rules.levels.ElementAtOrDefault(level)?.ElementAtOrDefault(slot) == null) return null;
        bool isReached = level < thresholds.Length && store.Exp(player) >= thresholds[level];
        return isReached ? Describe(player, level, slot) : null;
    }

    LevelData.RewardData Describe(PlayerId player, int level, int slot)
    {
        var good = rules.levels[level][slot];
        var reward = RewardOf(player, level, slot);
        return new()
        {
            adActionId = good.adAction,
            isAdShown = store.TimesBought(player, level, slot, FilmKey) > 0,
            softPrice = Steps(SoftKey, CurrencyTypeEnum.PvpShop, good.badges),
            // Gems never buy coins, which a good becomes when all cards have what they need.
            hardPrice = reward.currencyItem == CurrencyTypeEnum.Soft ? null : Steps(HardKey, CurrencyTypeEnum.Hard, good.gems),
            oneReward = [reward],
        };

        LevelData.RewardData.PriceData? Steps(string key, CurrencyTypeEnum currency, int[] amounts) => amounts.Length == 0 ? null : new()
        {
            prices = [.. amounts.Select(amount => new[] { new ItemData(currency, amount) })],
            progressIndex = store.TimesBought(player, level, slot, key),
        };
    }

    /// <summary>A card is drawn when its good is first asked for, and stays for the run while it needs the copies.</summary>
    ItemData RewardOf(PlayerId player, int level, int slot) =>
        store.Goods(player, level).TryGetValue(slot, out var drawn) && chests.Knows(drawn) ? drawn : Draw(player, level, slot);

    ItemData Draw(PlayerId player, int level, int slot)
    {
        string?[] taken = [.. store.Goods(player, level).Values.Select(item => item.item)];
        var reward = chests.DrawCard(player, ItemText.Read(rules.levels[level][slot].reward), taken, times: CountLeft(player, level, slot));
        store.SaveGood(player, level, slot, reward);
        return reward;
    }

    /// <summary>Draws anew what the player has no use for any more, unless he has bought all of it.</summary>
    void RenewGoods(PlayerId player)
    {
        foreach (var (level, goods) in rules.levels.Index())
            for (int slot = 0; slot < goods.Length; slot++)
                if (CountLeft(player, level, slot) > 0 && !chests.CanUse(player, RewardOf(player, level, slot))) Draw(player, level, slot);
    }

    /// <summary>How often the player can still buy a good.</summary>
    int CountLeft(PlayerId player, int level, int slot)
    {
        var good = rules.levels[level][slot];
        return good.badges.Length + good.gems.Length
            - store.TimesBought(player, level, slot, SoftKey) - store.TimesBought(player, level, slot, HardKey);
    }
}
