/*
 * Shows up to three exchange packages for one currency and asks for confirmation before a
 * purchase. ApplyItems sets the texts and colours, waits until the tiles have loaded, and then
 * fades them in one by one. A tap goes from the tile through OnItemClick to Purchase, which opens
 * the popup and, on success, raises onItemPurchase; the sending is left to the listener.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Services.Localization;
using Halden.Shops.Items;
using Halden.Shops.PurchaseConfirm;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.Exchanger;

[Template("currency_shop")]
public sealed class CurrencyShopView : BaseView
{
    public sealed record CurrencySettings(CurrencyTypeEnum Currency, SKColor BackgroundColor, SKColor PatternColor);

    const float appearanceTime = .5f;
    /// <summary>
    /// Needs exactly one entry for each currency shown, because Single in ApplyItems throws on none
    /// or on two.
    /// </summary>
    static readonly CurrencySettings[] currenciesSettings = [new(CurrencyTypeEnum.CasinoToken, Hue.TopLeague.Top, Colors.Token)];

    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PurchaseConfirmPopupPresenter purchaseConfirmPopupPresenter = null!;
    readonly Text titleLabel = Title("", 64), descLabel = Sentence();
    readonly Image backgroundImage = new(new FillFace(SKColors.White, Colors.Quiet, 36, Gloss: 0));
    readonly Image patternImage = new(new TilePattern(36, .5f, .62f, Radius: 620, Tile: 180, Strength: .4f));
    readonly ShopItemView[] itemViews = [new(), new(), new()];
    readonly KitButton closeButton = Close();
    Sequence? seq;

    public event Action<ShopItemModel, Vector2>? onItemPurchase;

    public override Button? EscapeButton => closeButton;

    public async Task ApplyItems(CurrencyTypeEnum currency, ShopItemModel[] items, CancellationToken token)
    {
        ClearItems();
        var look = currenciesSettings.Single(entry => entry.Currency == currency);
        string name = dataParser.GetEnumDataName(currency);
        titleLabel.Value = localizationService.LocalizedOrKey($"shop_{name}_title");
        descLabel.Value = localizationService.LocalizedOrKey($"shop_{name}_description");
        backgroundImage.Color = look.BackgroundColor;
        patternImage.Color = look.PatternColor;

        token = this.GetTokenWithDestroy(token);
        // With two items the third tile forgets its old one, so a later event can't bring it back.
        foreach (var spare in itemViews.Skip(items.Length)) spare.ClearItem();
        // Zip stops at the shorter side, so a fourth item would get no tile.
        await Task.WhenAll(itemViews.Zip(items, (tile, item) => tile.ApplyItem(item, token)));
        // Three items take .5 / 3, about .17 seconds each. With none there is nothing to divide by
        // or to fade.
        if (items.Length > 0) FadeIn(itemViews.Take(items.Length), appearanceTime / items.Length);
    }

    public void ClearItems()
    {
        titleLabel.Value = "<unknown>";
        backgroundImage.Color = SKColors.White;
        patternImage.Color = SKColors.White;
        foreach (var tile in itemViews) tile.Object.Active = false;
        // FadeIn activates tiles at once and not from the sequence, so finishing it here doesn't
        // bring a hidden tile back.
        seq?.Complete();
        seq = null;
    }

    public void OnItemClick(ShopItemModel? item, Vector2 worldPos)
    {
        // A cleared tile still reports its tap, with null for the item.
        if (item != null) Purchase(item, worldPos, Object.Life).Forget();
    }

    public async Task Purchase(ShopItemModel item, Vector2 worldPos, CancellationToken token)
    {
        await purchaseConfirmPopupPresenter.LoadWindow(token);
        var answer = await purchaseConfirmPopupPresenter.ShowAndWait(item, token);
        if (answer.IsSuccess) onItemPurchase?.Invoke(item, worldPos);
        else EngineConsole.Log($"Failed to purchase {item.Id}");
    }

    protected override Component Build()
    {
        closeButton.Object.Add(new CloseViewButton());
        var header = Layers(titleLabel.Width(720).Pin(.5f, .5f), closeButton.Pin(1, .5f, -48, 0)).Height(96);
        var content = Column(32, backgroundImage.Fill(), patternImage.Fill(), header, descLabel, Row(20, itemViews).Height(372));
        return Layers(new Image(Dark(.86f)).Fill(), content.Pad(28, 28, 28, 40).Width(1032).Pin(.5f, .5f));
    }

    protected override void Enabled()
    {
        // Paired with Disabled, or a view enabled twice would ask twice for one tap.
        foreach (var tile in itemViews) tile.onClick += OnItemClick;
    }

    protected override void Disabled()
    {
        foreach (var tile in itemViews) tile.onClick -= OnItemClick;
    }

    void FadeIn(IEnumerable<ShopItemView> tiles, float stepTime)
    {
        seq = new Sequence(Object).Pause(stepTime);
        foreach (var tile in tiles)
        {
            // The Group starts at zero before the tile is activated, so the tile doesn't flash,
            // and it is removed once the fade ends.
            var fade = tile.Object.Add(new Group { Alpha = 0 });
            tile.Object.Active = true;
            seq.Append(fade.FadeTo(1, stepTime).Then(fade.Remove));
        }
    }
}
