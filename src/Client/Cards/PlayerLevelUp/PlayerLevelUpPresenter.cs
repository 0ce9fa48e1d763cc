using System.Numerics;
using Engine;
using Halden.App.States;
using Halden.Cards.RewardWindow;
using Halden.Data.Cards;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Shops.Offers;
using Halden.Ui;
using Halden.Ui.Main;

namespace Halden.Cards.PlayerLevelUp;

/// <summary>Celebrates a new level of the player with the values of his nexus. The gift of the level follows at once.</summary>
public sealed class PlayerLevelUpPresenter : BasePresenter<PlayerLevelUpView>, IDefaultBindGlobal
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly UserController userController = null!;

    public override UILayerEnum Layer => UILayerEnum.Windows;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.playerLevelUp;

    public override void Initialize()
    {
        base.Initialize();
        eventDispatcher.Subscribe<OnPlayerNewLevel>(OnPlayerNewLevel);
    }

    public override void Dispose()
    {
        eventDispatcher.Unsubscribe<OnPlayerNewLevel>(OnPlayerNewLevel);
        base.Dispose();
    }

    public async Task Show(CancellationToken token)
    {
        int level = userController.Level;
        var nexus = cardService.GetNexusCard()!;
        await LoadAndShowWindow(token);
        await view!.Show(level, nexus.PropertyBlock.properties, token);
    }

    protected override void OnShow() => view!.onOk += OnOk;
    protected override void OnHide() => view!.onOk -= OnOk;

    /// <summary>Who has left the menu while his experience was still flying gets the level's gift when he comes home.</summary>
    void OnPlayerNewLevel()
    {
        if (globalStateController.IsInMainMenu) Show(GetDisposeToken()).Forget();
    }

    void OnOk()
    {
        CloseWindow();
        if (mainPresenter.IsShown) ShowGift(GetDisposeToken()).Forget();
    }

    /// <summary>Gifts wait on the server until the client asks for its offers, as it does whenever it comes home.</summary>
    async Task ShowGift(CancellationToken token)
    {
        await commandServer.SendCommandWithTransaction<ForceSyncOffersCommand>(token);
        if (mainPresenter.IsShown && !mainPresenter.HasOverlay()) await rewardsPresenter.ShowQueued(Vector2.Zero, token);
    }
}
