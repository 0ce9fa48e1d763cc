/*
 * Keeps the shop's levels, experience and price progress, shows them, and carries out purchases.
 * LoadService brings the thresholds, each sync from the server rebuilds currentLevels on them, and
 * ShowLevels hands the result to the view. A click reaches Purchase, which takes either the way
 * over PurchaseSender or the way over a film, and then redraws the tile or the whole shop. When
 * the event ends while the window is open, a popup is shown and the window closes after it; when
 * it begins anew, the window reloads.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Requirements;
using Halden.InGameEvents;
using Halden.Net;
using Halden.Services.Ads;
using Halden.Shops.PurchaseConfirm;
using Halden.Ui;
using Halden.Ui.Notifications;
using Quillfen.Stratum.Logging;
using static Halden.Shops.PvpShop.OnSyncPvpShopCommand;
using static Halden.Shops.PvpShop.PvpShopPurchaseCommand;

namespace Halden.Shops.PvpShop;

/// <summary>The shop that duels open, level by level. It keeps its goods also while its window is closed.</summary>
public sealed class PvpShopPresenter : BasePresenter<PvpShopView>, IService
{
    const string lastSyncKey = "daily_shop_last_sync", failure = "Failed to purchase daily shop item";

    [ZInject] readonly AdsPopupPresenter adsPopupPresenter = null!;
    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly GuiNotificationController guiNotificationController = null!;
    [ZInject] readonly PvpShopInactivePopupPresenter inactivePopupPresenter = null!;
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly PurchaseConfirmPopupPresenter purchaseConfirmPopupPresenter = null!;
    [ZInject] readonly PurchaseSender purchaseSender = null!;
    [ZInject] readonly RequirementController requirementController = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly UserController userController = null!;

    RequirementData[] reqs = [];
    int[] requiredLevelsExp = [];
    int currentExp;
    List<PvpShopLevelModel> currentLevels = [];
    Vector2 lastWorldPos;
    bool isRequestingAdvert;
    /// <summary>
    /// Ends the pending ShowPopupAndClose when the event changes again.
    /// </summary>
    CancellationTokenSource? closingOnExpiry;

    public override UILayerEnum Layer => UILayerEnum.Windows;
    public override UIFlags Flags => UIFlags.TopBar;
    public override TopBarModeEnum TopBarMode => TopBarModeEnum.PvpShop;
    protected override string Key => settings.pvpShop;

    public async Task LoadService(CancellationToken token)
    {
        // Has to be done before the first sync, for ReadLevel gives a level without a threshold
        // the value Unreachable.
        var data = (await gameDictionaryFactory.SpawnAsync<PvpShopEventsData>("pvp_shop", token)).Data;
        reqs = data.reqs;
        requiredLevelsExp = data.GetThresholds();
    }

    public override void Initialize()
    {
        // Registered here and not in OnShow, so syncs are taken in while the window is closed.
        commandServer.RegisterHandler<OnSyncPvpShopCommand>(OnSyncPvpShopCommand);
        base.Initialize();
    }

    public override void Dispose()
    {
        commandServer.UnregisterHandler<OnSyncPvpShopCommand>(OnSyncPvpShopCommand);
        base.Dispose();
    }

    public bool IsPvpShopUnlocked() => requirementController.IsRequirementCompleted(reqs);
    /// <summary>
    /// Bridges the time between syncs: the next one that has levels replaces the sum instead of
    /// adding to it.
    /// </summary>
    public void AddPvpShopExp(int amount) => currentExp += amount;

    public void OnSyncPvpShopCommand(OnSyncPvpShopCommand command)
    {
        // Each sync builds new models. The record PvpShopLevelModel compares its Items list by
        // reference, so an older shelf isn't found among the new ones even if its numbers are
        // equal, and Purchase then redraws all levels.
        currentLevels = [.. (command.levels ?? []).Select(ReadLevel)];
        if (command.levels != null)
        {
            currentExp = command.exp;
            UpdateLastSyncForNotifications();
        }
        eventDispatcher.Trigger<OnPvpShopUpdated>();
    }

    /// <summary>Takes the marks of an earlier run off all prices.</summary>
    public void UpdateLastSyncForNotifications()
    {
        // The time at which the run expires identifies it. While it equals the stored one the
        // marks belong to the current run and stay.
        string run = $"{inGameEventsController.GetExpireTimeStamp(InGameEventTypeEnum.PvpShop)}";
        if (preferences.GetText(lastSyncKey) == run) return;
        var goods = currentLevels.SelectMany(level => level.Items);
        guiNotificationController.DeleteNotification(goods.SelectMany(good => good.GetNotificationIds()));
        preferences.Set(lastSyncKey, run);
    }

    public void OnPurchase(int level, int itemIndex, int priceIndex, Vector2 worldPos) =>
        Purchase(level, itemIndex, priceIndex, worldPos, GetDisposeToken()).Forget();

    /// <param name="level">Counts from 1.</param>
    /// <param name="priceIndex">-1 for a good that a film pays.</param>
    public async Task Purchase(int level, int itemIndex, int priceIndex, Vector2 worldPos, CancellationToken token)
    {
        // The sender is shared, so a purchase that waits in another shop blocks this one too.
        if (purchaseSender.IsBusy || isRequestingAdvert) return;
        // Kept because the rewards are announced by an event of their own, which carries no place.
        lastWorldPos = worldPos;
        // Level 3 is found at index 2; level 0 gives index -1, which yields null and ends in the
        // error below.
        if (currentLevels.ElementAtOrDefault(level - 1) is not { } shelf)
        {
            EngineConsole.LogError($"{failure}: Level {level} not found");
            return;
        }
        if (shelf.Items.ElementAtOrDefault(itemIndex) is not { } good)
        {
            EngineConsole.LogError($"{failure}: Item {itemIndex} (level {level}) not found");
            return;
        }
        // The film's way takes no price index, so its -1 never reaches the progressions.
        if (good.IsAdvertisement) await PurchaseForAdvert(level, itemIndex, good, token);
        else await PurchaseForCurrency(level, itemIndex, good, priceIndex);
        // The server sends the goods anew when it refuses one for which the player has no use.
        if (currentLevels.Contains(shelf)) view?.ApplyLevelItem(level, itemIndex, good, token).Forget();
        else ShowLevels();
    }

    public void OnRewardsReceived()
    {
        if (!guiController.HasOverlay(this)) ShowRewards(lastWorldPos, GetDisposeToken()).Forget();
    }

    public Task ShowRewards(Vector2 worldPos, CancellationToken token) => rewardsPresenter.ShowQueued(worldPos, token);

    public void OnInGameEventUpdated(OnInGameEventUpdated change)
    {
        if (change.Type != InGameEventTypeEnum.PvpShop || !IsShown) return;
        // Must come before the popup is closed. Its closing completes WaitClose, and a
        // ShowPopupAndClose still waiting there would go on to close the window that is being
        // reloaded.
        closingOnExpiry?.Cancel();
        closingOnExpiry = null;
        if (change.State == InGameEventStateTypeEnum.Active)
        {
            inactivePopupPresenter.CloseWindow();
            purchaseConfirmPopupPresenter.CloseWindow();
            LoadAndShowWindow(GetDisposeToken()).Forget();
            return;
        }
        // Linked, so that either a new change of the event or the presenter's own token ends the
        // wait.
        closingOnExpiry = CancellationTokenSource.CreateLinkedTokenSource(GetDisposeToken());
        ShowPopupAndClose(closingOnExpiry.Token).Forget();
    }

    public async Task ShowPopupAndClose(CancellationToken token)
    {
        purchaseConfirmPopupPresenter.CloseWindow();
        // The popup may still stand from an earlier change; then only the wait is taken up anew.
        if (!inactivePopupPresenter.IsShown) await inactivePopupPresenter.LoadAndShowWindow(isClosed: true, token);
        await inactivePopupPresenter.WaitClose(token);
        CloseWindow();
    }

    protected override void OnShow()
    {
        // Done before the levels are drawn, so that no tile starts with a mark from an earlier
        // run.
        UpdateLastSyncForNotifications();
        eventDispatcher.Subscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        eventDispatcher.Subscribe<OnRewardsReceived>(OnRewardsReceived);
        view!.onPurchase += OnPurchase;
        ShowLevels();
    }

    protected override void OnHide()
    {
        eventDispatcher.Unsubscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        eventDispatcher.Unsubscribe<OnRewardsReceived>(OnRewardsReceived);
        view!.onPurchase -= OnPurchase;
    }

    void ShowLevels()
    {
        float expiry = inGameEventsController.GetExpireRealTime(InGameEventTypeEnum.PvpShop);
        view?.ApplyLevels(expiry, currentExp, currentLevels, GetDisposeToken()).Forget();
    }

    PvpShopLevelModel ReadLevel(LevelData level, int index)
    {
        // The index counts from 0 and the level from 1: with thresholds 0 and 100, index 1 becomes
        // level 2 at 100, and index 2 becomes level 3, which stays Unreachable.
        int threshold = index < requiredLevelsExp.Length ? requiredLevelsExp[index] : PvpShopLevelModel.Unreachable;
        var goods = level.rewardItems.Select((good, slot) =>
            new PvpShopItemModel(userController.UserId, slot, index, good.adActionId, good.isAdShown, good.oneReward, ReadPrices(good)));
        return new(index + 1, threshold, [.. goods]);
    }

    static IEnumerable<PvpShopItemModel.PriceProgression> ReadPrices(LevelData.RewardData good)
    {
        // This order defines the price index. A good with only a hard price has it at index 0,
        // which is why a purchase sends the progression's key and not the index.
        if (good.softPrice is { } soft) yield return new(SoftKey, soft.progressIndex, soft.unlimited, soft.prices);
        if (good.hardPrice is { } hard) yield return new(HardKey, hard.progressIndex, hard.unlimited, hard.prices);
    }

    async Task PurchaseForCurrency(int level, int itemIndex, PvpShopItemModel good, int priceIndex)
    {
        var progression = good.GetPriceProgression(priceIndex);
        // Taken before sending, because IncreaseProgression moves on to the next step: with steps
        // of 10 and 20 the first purchase spends 10, and only then does the tile show 20.
        var price = progression.GetPrice();
        string priceText = string.Join<ItemData>(", ", price.GetItems());
        EngineConsole.Log($"Purchase level {level}, item index {itemIndex}, price {priceText} (key '{progression.Key}')");
        // False means refused or busy, and the progression stays on its step. On success the
        // sender has already spent the price.
        if (!await purchaseSender.Send(new PvpShopPurchaseCommand(level, itemIndex, progression.Key), price)) return;
        progression.IncreaseProgression();
        string mark = good.GetNotificationId(priceIndex);
        // Asked after the increase. With three steps the first two purchases set the mark, and the
        // third sells the price out and deletes it; an unlimited price stays marked.
        if (good.IsMarkedPrice(priceIndex)) guiNotificationController.CreateNotification(mark);
        else guiNotificationController.DeleteNotification(mark);
    }

    async Task PurchaseForAdvert(int level, int itemIndex, PvpShopItemModel good, CancellationToken token)
    {
        string action = good.AdActionId!;
        if (!adsService.IsAvailable(action))
        {
            EngineConsole.LogError($"{failure}: Advert '{action}' isn't available");
            return;
        }
        EngineConsole.Log($"Purchase level {level}, item index {itemIndex}, is advert)");
        // The server is asked before the film's popup opens, since its answer holds the request id
        // that ShowAndWaitAd needs. Without an answer nothing is shown.
        if (await RequestAdvert(new(level, itemIndex, FilmKey), token) is not { } request) return;
        await adsPopupPresenter.LoadAndShowWindow(action, lastWorldPos, token);
        // Only a true result marks the good as sold; otherwise it keeps its state.
        if (await adsPopupPresenter.ShowAndWaitAd(request.requestId, token)) good.SetAdsShown();
        else EngineConsole.LogWarning("Failed to purchase advert daily shop item");
    }

    async Task<OnAdRequestedCommand?> RequestAdvert(PvpShopPurchaseCommand command, CancellationToken token)
    {
        // Set before the first await, so a second click returns at the top of Purchase. The
        // finally clears it after a failure or cancellation too, or purchases here would stay
        // blocked.
        isRequestingAdvert = true;
        try
        {
            // A wait that outlived the window would take the answer to another feature's film.
            return await commandServer.SendCommandAndWait<OnAdRequestedCommand>(command, view?.GetTokenWithDestroy(token) ?? token);
        }
        finally
        {
            isRequestingAdvert = false;
        }
    }
}
