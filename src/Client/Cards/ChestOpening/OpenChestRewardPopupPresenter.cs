using Engine;
using Halden.App;
using Halden.Cards.Chests;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Net;
using Halden.Services.Ads;
using Halden.Shops.SlotMachine;
using Halden.Ui;
using Quillfen.Stratum.Logging;

namespace Halden.Cards.ChestOpening;

/// <summary>Opens chests one after the other. Whoever has one to open loads the window before and closes it after.</summary>
public sealed class OpenChestRewardPopupPresenter : BasePresenter<OpenChestRewardPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly AdsPopupPresenter adsPopupPresenter = null!;
    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly ChestsService chestsService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly SlotsPresenter slotsPresenter = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    long? adKey;
    string openChest = "";
    int receivedBefore;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.openChestRewardPopup;

    /// <param name="autoMode">The chest opens and closes by itself.</param>
    /// <param name="applyRewards">False when somebody else adds the contents to what the player owns.</param>
    /// <param name="rewards">What lies in the chest.</param>
    public async Task ShowAndWait(string chestId, bool autoMode, bool applyRewards, ItemData[] rewards, CancellationToken token)
    {
        adKey = string.IsNullOrEmpty(chestId) ? null : rewardsController.TakeChestAdKey(chestId);
        openChest = chestId;
        receivedBefore = rewardsController.ReceivedBatches;
        if (!IsShown) ShowWindow();
        if (rewards is not { Length: > 0 }) throw new InvalidOperationException("Failed to show chest rewards: No rewards");
        if (string.IsNullOrEmpty(chestId)) throw new InvalidOperationException("Failed to show chest rewards: No chest id");
        if (chestsService.GetChest(chestId) is not { } chest)
        {
            EngineConsole.LogError($"Failed to show chest rewards: No chest with id '{chestId}'");
            if (applyRewards) userInventoryController.AddKeptItems(rewards);
            return;
        }
        float speed = clock.Speed;
        try
        {
            await view!.ApplyReward(chest, hasAdKey: adKey != null, autoMode, applyRewards, rewards, token);
        }
        finally
        {
            clock.Speed = speed;
        }
    }

    protected override void OnShow()
    {
        eventDispatcher.Subscribe<OnRewardsReceived>(OnRewardsReceived);
        view!.onAdClick += OnAdClick;
    }

    protected override void OnHide()
    {
        eventDispatcher.Unsubscribe<OnRewardsReceived>(OnRewardsReceived);
        view!.onAdClick -= OnAdClick;
    }

    void OnAdClick(string actionId)
    {
        if (slotsPresenter.IsShown) slotsPresenter.DisableAutoSpin();
        if (adKey is not { } key) EngineConsole.LogError($"Failed to show advert '{actionId}': No ad key");
        else if (!adsService.IsAvailable(actionId)) EngineConsole.LogError($"Failed to show advert '{actionId}': Ad not available");
        else ShowAd(actionId, key, GetDisposeToken()).Forget();
    }

    /// <summary>The server sends the extra rewards by itself when the film has been seen; else the film is offered again.</summary>
    public async Task ShowAd(string actionId, long key, CancellationToken token)
    {
        var position = view!.Rect.Position;
        // A wait that outlived the window would take the answer to another feature's film.
        var whileOpen = view.GetTokenWithDestroy(token);
        var request = await commandServer.SendCommandAndWait<OnAdRequestedCommand>(new ShowChestAdCommand { key = key }, whileOpen);
        if (request == null) return;
        await adsPopupPresenter.LoadAndShowWindow(actionId, position, token);
        if (await adsPopupPresenter.ShowAndWaitAd(request.requestId, token)) return;
        if (request.requestId == OnAdRequestedCommand.NoFilmLeft) return;
        await Wait.Until(() => adsService.IsAvailable(actionId), whileOpen);
        view!.OfferAdvert();
    }

    /// <summary>Rewards that arrive while a chest is open are shown as part of its contents.</summary>
    void OnRewardsReceived()
    {
        if (rewardsController.PullRewards(openChest, receivedBefore) is not { Length: > 0 } rewards) return;
        userInventoryController.AddKeptItems(rewards);
        view!.AppendAdRewards(rewards, GetDisposeToken()).Forget();
    }
}
