using Engine;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Main;

namespace Halden.Cards.NotFullDeck;

/// <summary>An empty place of the deck was tapped: shows the way to the cards that could fill it.</summary>
public sealed class NotFullDeckPopupPresenter : BasePresenter<NotFullDeckPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly MainPresenter mainPresenter = null!;
    TaskCompletionSource<bool> utcs = new();
    bool isInventoryClose;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    protected override string Key => settings.notFullDeckPopup;

    /// <summary>False when the player went to his cards.</summary>
    public Task<bool> WaitClose(CancellationToken token) => utcs.Task.WaitAsync(token);

    protected override void OnShow()
    {
        utcs.TrySetCanceled();
        utcs = new();
        isInventoryClose = false;
        view!.onInventoryClick += OpenInventory;
    }

    protected override void OnHide()
    {
        view!.onInventoryClick -= OpenInventory;
        utcs.TrySetResult(!isInventoryClose);
    }

    void OpenInventory()
    {
        isInventoryClose = true;
        CloseWindow();
        mainPresenter.JumpTo(MainScrollTabEnum.Inventory, immediate: false);
    }
}
