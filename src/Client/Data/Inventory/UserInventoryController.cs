/*
 * Sends each line of a reward or price to the class that keeps that kind of thing: wallet, cards,
 * profile or duel shop. Rewards go through AddItem, which also ends their wait in
 * RewardsController. Payment takes two calls, CanSpendPrice and then SpendPrice, since the second
 * does not check anything. Only card copies and currency can be paid with; other types throw.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.InGameEvents;
using Halden.Shops.PvpShop;

namespace Halden.Data.Inventory;

/// <summary>Hands what the player earns or pays to whoever keeps it.</summary>
public sealed class UserInventoryController : IDefaultBindGlobal
{
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly WalletController walletController = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    [ZInject] readonly UserController userController = null!;
    [ZInject] readonly PvpShopPresenter pvpShopPresenter = null!;

    /// <summary>
    /// Goes in order, so an item of an unknown type stops the rest while those before it stay
    /// added.
    /// </summary>
    public void AddItems(IEnumerable<ItemData> items)
    {
        foreach (var item in items) AddItem(item);
    }

    /// <summary>Adds what the client counts by itself; chests, places and the like are only shown.</summary>
    public void AddKeptItems(IEnumerable<ItemData> items) => AddItems(items.Where(item => item.type is
        RewardTypeEnum.Currency or RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock or RewardTypeEnum.PvpShopExp or RewardTypeEnum.PlayerExp));

    /// <summary>Chests and unlocked places are no possessions: who shows them deals with them.</summary>
    public void AddItem(ItemData item)
    {
        // Comes before the item is handed on, and also for items that are then dropped, so that
        // later syncs no longer hold it back.
        rewardsController.EndWait(item);
        switch (item.type)
        {
            // Has to stand above the general currency case, which would otherwise add the badges.
            case RewardTypeEnum.Currency when item.currencyItem == CurrencyTypeEnum.PvpShop && IsPvpShopClosed: break;
            case RewardTypeEnum.Currency: walletController.AddMoney(item.currencyItem, item.count); break;
            case RewardTypeEnum.CardExp: userCardsController.AddCardExp(new(item.item), item.count); break;
            case RewardTypeEnum.CardUnlock: userCardsController.UnlockCard(new(item.item)); break;
            case RewardTypeEnum.PvpShopExp: pvpShopPresenter.AddPvpShopExp(item.count); break;
            case RewardTypeEnum.PlayerExp: userController.AddPlayerExp(item.count); break;
            // Accepted but not added here; UserController takes the rating from the profile sync.
            case RewardTypeEnum.Rating: break;
            // Chests end here too, so a mixed reward has to go through AddKeptItems, which filters
            // them out.
            default: throw new ArgumentOutOfRangeException("type", item.type, "Unknown item type");
        }
    }

    /// <summary>
    /// Compares each line by itself and stops at the first that can't be paid; a price without
    /// items can always be paid.
    /// </summary>
    public bool CanSpendPrice(PriceModel price) => price.GetItems().All(CanSpendOneItem);

    public bool CanSpendOneItem(ItemData item) => item.type switch
    {
        RewardTypeEnum.CardExp => userCardsController.HasExpForNextLevel(new(item.item), item.count),
        RewardTypeEnum.Currency => walletController.CanPay(item.currencyItem, item.count),
        _ => throw new ArgumentOutOfRangeException("type", item.type, "Unknown type"),
    };

    /// <summary>
    /// Takes line by line without undoing anything. Card lines must already name their card, which
    /// PriceModel.SetCardItems sees to.
    /// </summary>
    public void SpendPrice(PriceModel price)
    {
        foreach (var item in price.GetItems())
            switch (item.type)
            {
                case RewardTypeEnum.CardExp: userCardsController.TakeExp(new(item.item), item.count); break;
                case RewardTypeEnum.Currency: walletController.TakeMoney(item.currencyItem, item.count); break;
                default: throw new ArgumentOutOfRangeException("type", item.type, "Unknown price item type");
            }
    }

    /// <summary>When the duel shop closes, the server takes all badges, also those that the player is only being shown.</summary>
    bool IsPvpShopClosed => inGameEventsController.GetEventState(InGameEventTypeEnum.PvpShop) == InGameEventStateTypeEnum.Inactive;
}
