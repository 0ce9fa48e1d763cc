/*
 * Keeps one special offer on a button with the time it has left. ApplyOffer stores the model and
 * its end on the real-time clock, then loads the art. Every second UpdateTimer rewrites the label
 * or destroys the widget, and a click hands the offer to the popup presenter. Before ApplyOffer
 * has run, ticks and clicks do nothing.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Services;
using Halden.Services.Localization;
using Halden.Shops.Offers;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.OfferPopup;

/// <summary>Counts down to the end of a special offer and opens its popup. It goes when the offer does.</summary>
[Template("special_offer_widget")]
public sealed class ShopOfferWidgetButtonView : Widget
{
    /// <summary>To whatever stands at its right.</summary>
    const float gap = 24;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly OfferPopupPresenter offerPopupPresenter = null!;
    [ZInject] readonly TimeController timeController = null!;
    readonly Image backgroundImage = new(new ButtonFace(Tone.White, Cut: 28)), characterImage = Icon("gift", 124);
    readonly Image patternImage = new(new TilePattern(28, .5f, .4f, Radius: 130, Tile: 70, Strength: .7f)) { CatchesTaps = false };
    readonly Text timerLabel = Outlined("", 28);
    readonly DefaultButton button = new();
    ShopSpecialOfferModel? offer;
    float endRealTime;

    public async Task ApplyOffer(ShopSpecialOfferModel model, CancellationToken token)
    {
        Object.Name = $"offer_widget_{model.Id}";
        // Set before the sprites are awaited, so the countdown and the click already work while
        // the art loads.
        offer = model;
        endRealTime = timeController.GetRealTimeSinceStartup(model.EndTime);
        token = this.GetTokenWithDestroy(token);
        // A null or empty name keeps the gift icon. The colours come after both loads, so a load
        // that throws leaves them as they were.
        if (model.WidgetMascotSprite is { Length: > 0 } mascot) characterImage.Sprite = await Assetry.LoadAssetAsync<Sprite>(mascot, token);
        if (model.WidgetPatternSprite is { Length: > 0 } pattern) patternImage.Sprite = await Assetry.LoadAssetAsync<Sprite>(pattern, token);
        backgroundImage.Color = Helper.ToColor(model.WidgetBackgroundColor);
        patternImage.Color = Helper.ToColor(model.WidgetPatternColor);
    }

    public void UpdateTimer()
    {
        if (offer == null) return;
        double left = endRealTime - clock.Real;
        // Zero still shows as a time; only a negative rest ends the widget. With the end at 500, a
        // tick at 499.5 shows half a second and one at 500.5 destroys it.
        if (left < 0) Object.Destroy();
        else timerLabel.Value = Helper.GetTimeLocalizedFormat((float)left, localizationService);
    }

    public void OnClick()
    {
        if (offer != null) offerPopupPresenter.BindAndShow(offer, Object.Life).Forget();
    }

    protected override Component Build()
    {
        button.With(
            backgroundImage.Fill(),
            patternImage.Fill(new Edges(0, 0, 0, 15)),
            characterImage.Pin(.5f, 1, 0, -60),
            timerLabel.Size(146, 40).Pin(.5f, 0, 0, 42));
        // The gap counts as part of the widget's width: 166 + 24 = 190, of which the button fills
        // 166.
        return Layers(button.Fill(new Edges(0, 0, gap, 0))).Size(166 + gap, 172);
    }

    protected override void Created()
    {
        button.Clicked += OnClick;
        Object.Add(new EverySecond(UpdateTimer));
    }
}
