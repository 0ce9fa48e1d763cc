using Engine;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Ui;
using Halden.Ui.Oops;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.SlotMachine;

/// <summary>Opens the toy machine, and shows what the player is given between its spins.</summary>
public sealed class SlotsPresenter : BasePresenter<SlotsView>, IDefaultBindGlobal
{
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly SlotsController slotsController = null!;
    [ZInject] readonly SlotsService slotsService = null!;

    Dictionary<string, Sprite> symbolSprites = [];

    public override UILayerEnum Layer => UILayerEnum.Windows;
    public override UIFlags Flags => UIFlags.TopBar;
    public override bool TopBarHasMenu => false;
    public override TopBarModeEnum TopBarMode => TopBarModeEnum.CasinoToken;
    protected override string Key => settings.slots;

    /// <summary>While the reels turn, nothing else may be opened.</summary>
    public bool IsSpinCompleted => view?.SpinComplete ?? true;

    public void DisableAutoSpin() => view?.ForceDisableAutoSpin();

    public void GetJackpot()
    {
        if (view == null) EngineConsole.LogError("Can't find a slots window");
        else view.StartJackpot();
    }

    public override async Task<bool> LoadWindow(CancellationToken token)
    {
        symbolSprites = await slotsService.GetSymbols(token);
        return await base.LoadWindow(token);
    }

    public void OnClose() => CloseWindow();

    /// <summary>Ends auto-spin when the fatal window or a shop opens above the machine, so that no tokens are spent unseen.</summary>
    public void OnGUILayersChanged()
    {
        bool isUnderShop = guiController.GetCurrentPresenter(topBar: true) is { Layer: > UILayerEnum.Windows };
        if (oopsPresenter.IsShown || oopsPresenter.IsLoading || isUnderShop) DisableAutoSpin();
    }

    public void OnRewardsReceived()
    {
        if (IsSpinCompleted && !view!.IsShowingPrize) ShowRewards(GetDisposeToken()).Forget();
    }

    /// <summary>Once a spin has begun, what comes into the queue is its prize, which waits for the reels.</summary>
    public async Task ShowRewards(CancellationToken token)
    {
        if (!guiController.HasOverlay(this)) await rewardsPresenter.ShowQueued(null, token, canGoOn: () => IsSpinCompleted);
    }

    protected override void OnShow()
    {
        view!.onClose += OnClose;
        eventDispatcher.Subscribe<OnGUILayersChanged>(OnGUILayersChanged);
        eventDispatcher.Subscribe<OnRewardsReceived>(OnRewardsReceived);
        view.Bind(symbolSprites, slotsController.CurrentJackpotValue, slotsController.LastWinnerUserInfo, slotsController.LastWinJackpotValue);
    }

    protected override void OnHide()
    {
        view!.onClose -= OnClose;
        eventDispatcher.Unsubscribe<OnGUILayersChanged>(OnGUILayersChanged);
        eventDispatcher.Unsubscribe<OnRewardsReceived>(OnRewardsReceived);
        slotsService.SetAdAvailable(false);
    }
}
