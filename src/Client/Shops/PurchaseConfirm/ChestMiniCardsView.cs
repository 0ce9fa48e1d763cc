/*
 * Shows a rarity's icon beside the number of its cards in a chest; the text is set at once and the
 * icon follows when its sprite has loaded.
 */
using Engine;
using Halden.App;
using Halden.Cards.Chests;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PurchaseConfirm;

/// <summary>How many cards of one rarity a chest holds.</summary>
public sealed class ChestMiniCardsView : Widget
{
    readonly Image icon = new Image { CatchesTaps = false }.Size(76, 76);
    readonly Text amountLabel = Label("", 34);

    public async Task ApplyCards(ChestModel.CardReward drop, CancellationToken token)
    {
        amountLabel.Value = drop.HasRange ? $"{drop.MinAmount} - {drop.MaxAmount}" : $"x{drop.MinAmount}";
        amountLabel.Color = Rarity.Of(drop.Rarity).Text;
        // Hidden during the load so that a reused view does not show the previous rarity; if the
        // load throws, it stays hidden.
        icon.Object.Active = false;
        icon.Sprite = await Assetry.LoadAssetAsync<Sprite>($"rarities/{drop.Rarity}", this.GetTokenWithDestroy(token));
        icon.Object.Active = true;
    }

    protected override Component Build() => Row(12, icon, amountLabel).Pad(12, 0, 12, 0).On(Well(18, .5f)).Height(104);
}
