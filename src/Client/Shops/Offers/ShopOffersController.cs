/*
 * Connects server commands and in-game event news to the state of the shop. Initialize registers
 * the handlers and Dispose removes the same ones, so a handler added to one must be added to the
 * other. Syncs and updates of offers go to ShopOffersService, an accepted payment request goes on
 * to PaymentService, and a confirmed purchase puts its contents into the inventory. News of an
 * in-game event sets the end time of the group tied to it.
 */
using Engine;
using Halden.Data.Inventory;
using Halden.InGameEvents;
using Halden.Net;
using Halden.SignIn.Payments;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.Offers;

/// <summary>Takes the bank's commands to where they belong, and ends the groups whose offers live only while an event runs.</summary>
public sealed class ShopOffersController : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly PaymentService paymentService = null!;
    [ZInject] readonly PurchaseSender purchaseSender = null!;
    [ZInject] readonly ShopOffersService shopOffersService = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    /// <summary>
    /// Maps an event to the group that ends with it. The daily sync reads its entry by indexer, so
    /// without DailyDeals here that handler would throw.
    /// </summary>
    readonly Dictionary<InGameEventTypeEnum, string> inGameEventsToGroups = new() { [InGameEventTypeEnum.DailyDeals] = "daily" };

    public void Initialize()
    {
        commandServer.RegisterHandler<OnSyncBankCommand>(OnSyncBankCommand);
        commandServer.RegisterHandler<OnSyncDailyCommand>(OnSyncDailyCommand);
        commandServer.RegisterHandler<OnSyncOffersCommand>(OnSyncOffersCommand);
        commandServer.RegisterHandler<OnBuyOfferConfirmCommand>(OnBuyOfferConfirmCommand);
        commandServer.RegisterHandler<OnPaymentRequestAccepted>(OnPaymentRequestAccepted);
        commandServer.RegisterHandler<OnBankUpdateCommand>(OnBankUpdateCommand);
        eventDispatcher.Subscribe<OnInGameEventSynced>(OnInGameEventSynced);
        eventDispatcher.Subscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
    }

    public void Dispose()
    {
        commandServer.UnregisterHandler<OnSyncBankCommand>(OnSyncBankCommand);
        commandServer.UnregisterHandler<OnSyncDailyCommand>(OnSyncDailyCommand);
        commandServer.UnregisterHandler<OnSyncOffersCommand>(OnSyncOffersCommand);
        commandServer.UnregisterHandler<OnBuyOfferConfirmCommand>(OnBuyOfferConfirmCommand);
        commandServer.UnregisterHandler<OnPaymentRequestAccepted>(OnPaymentRequestAccepted);
        commandServer.UnregisterHandler<OnBankUpdateCommand>(OnBankUpdateCommand);
        eventDispatcher.Unsubscribe<OnInGameEventSynced>(OnInGameEventSynced);
        eventDispatcher.Unsubscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
    }

    void OnSyncBankCommand(OnSyncBankCommand command) => shopOffersService.SetOffers(command.groups);
    void OnSyncOffersCommand(OnSyncOffersCommand command) => shopOffersService.SetSpecialOffers(command.currentOffers);
    /// <summary>
    /// Only the contents of the offer are used; the offers held by the service are not touched
    /// here.
    /// </summary>
    void OnBuyOfferConfirmCommand(OnBuyOfferConfirmCommand command) => userInventoryController.AddKeptItems(command.offer.contents);

    void OnSyncDailyCommand(OnSyncDailyCommand command) =>
        shopOffersService.SetOffers(inGameEventsToGroups[InGameEventTypeEnum.DailyDeals], command.data);

    void OnBankUpdateCommand(OnBankUpdateCommand command)
    {
        // Updates go in before removals, so that an id in both lists ends up gone, as
        // OnBankUpdated promises its listeners.
        shopOffersService.UpdateOffers(command.items);
        shopOffersService.RemoveOffers(command.removeItemsIds);
        var updated = command.items.Values.SelectMany(group => group).Select(offer => offer.id);
        // Triggered once both changes are made, so listeners that ask the service find the new
        // state. The groups are flattened: one with x and y and another with z give the updated
        // ids x, y, z.
        eventDispatcher.Trigger(new OnBankUpdated(command.removeItemsIds, [.. updated]));
    }

    void OnPaymentRequestAccepted(OnPaymentRequestAccepted command)
    {
        // Called before the offer is looked up, so it happens for an unknown id as well.
        purchaseSender.LeaveOpen();
        // The payment is started and not awaited, so the handler returns at once. An unknown id is
        // logged and starts no payment.
        if (shopOffersService.GetOffer(command.OfferId) is { } offer) paymentService.PurchaseItem(offer, command.PaymentId).Forget();
        else EngineConsole.LogError($"Offer '{command.OfferId}' not found");
    }

    void OnInGameEventSynced()
    {
        // This event brings no type with it, so the end time of each mapped group is set again.
        foreach (var type in inGameEventsToGroups.Keys) EndGroupWith(type);
    }

    void OnInGameEventUpdated(OnInGameEventUpdated update) => EndGroupWith(update.Type);

    void EndGroupWith(InGameEventTypeEnum type)
    {
        // A type without a group in the table is ignored, so updates of other events can pass
        // through here.
        if (inGameEventsToGroups.TryGetValue(type, out string? groupId))
            shopOffersService.SetGroupEndRealTime(groupId, inGameEventsController.GetExpireRealTime(type));
    }
}
