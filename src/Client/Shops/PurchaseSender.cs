using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Net;
using Halden.Ui;
using Halden.Ui.Hint;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;

namespace Halden.Shops;

/// <summary>
/// Sends the purchases of all shops, one at a time, and takes their prices off the player's mirror.
/// It waits for the answer until the game restarts, so the price is spent also when the window has closed meanwhile.
/// </summary>
public sealed class PurchaseSender : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    CancellationTokenSource untilRestart = new();

    /// <summary>A purchase waits for its answer.</summary>
    public bool IsBusy => Unanswered != null;

    /// <summary>
    /// The purchase that waits for its answer. Meanwhile the busy sign keeps the player from beginning a match, over
    /// which a film or the store would then open.
    /// </summary>
    IData? Unanswered
    {
        get;
        set
        {
            if (field != null) guiController.RemoveThrobber(this);
            if (value != null) guiController.SetThrobber(this);
            field = value;
        }
    }

    public void Initialize() => eventDispatcher.Subscribe<OnRestart>(OnRestart);

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnRestart>(OnRestart);
        untilRestart.Cancel();
    }

    /// <summary>True when the server has committed the purchase. A refusal shows a hint; while busy nothing is sent.</summary>
    public async Task<bool> Send(IData command, params PriceModel[] prices)
    {
        if (IsBusy) return false;
        Unanswered = command;
        try
        {
            bool isCommitted = await commandServer.SendCommandWithTransaction(command, untilRestart.Token);
            if (isCommitted) Array.ForEach(prices, userInventoryController.SpendPrice);
            else if (Unanswered == command) ShowRefusal();
            return isCommitted;
        }
        finally
        {
            if (Unanswered == command) Unanswered = null;
        }
    }

    /// <summary>
    /// The store has taken over the running purchase. Its transaction stays open, after a cancelled payment
    /// until the next purchase, so it blocks nothing from now on and its rollback is no news for the player.
    /// </summary>
    public void LeaveOpen() => Unanswered = null;

    /// <summary>Tells the player that what he chose can't be had.</summary>
    public void ShowRefusal() =>
        hintPresenter.Say("hint_purchase_refused", HintTypeEnum.Bad);

    /// <summary>The syncs of a restart hold whatever became of the purchase.</summary>
    void OnRestart()
    {
        var ended = untilRestart;
        untilRestart = new();
        ended.Cancel();
    }
}
