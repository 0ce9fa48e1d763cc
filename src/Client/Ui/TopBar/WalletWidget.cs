using Engine;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.TopBar;

/// <summary>What the player owns in a currency.</summary>
public sealed class WalletWidget(CurrencyTypeEnum type, string icon, SKColor color) : Widget
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly WalletController walletController = null!;
    readonly Counter counter = new(icon, color);

    protected override Component Build() => Layers(counter.Fill()).Size(262, 64);

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnMoneyChanged>(UpdateView);
        UpdateView();
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnMoneyChanged>(UpdateView);

    void UpdateView() => counter.Amount = walletController.GetMoney(type);
}
