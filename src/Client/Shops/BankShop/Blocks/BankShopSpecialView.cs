/*
 * Fills a special offer's banner with its pictures, colours, reward tiles, price and countdown.
 * ApplyOffer is the way in: it stores the offer and its end, writes the title, then loads sprites
 * and rewards one after another and sets the price last. From Created on, a ticker calls
 * UpdateTimer each second, which does nothing until an offer is stored. The banner itself neither
 * buys nor removes anything; it raises onBuyClick and onTimerEnds for its owner.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Services;
using Halden.Shops.Offers;
using Halden.SignIn.Payments;
using Halden.Ui;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.BankShop.Blocks;

/// <summary>The banner of a special offer. Its owner decides what the button and the end of the countdown do.</summary>
[Template("special_offer_banner")]
public class BankShopSpecialView(float height) : BankShopElementView(height)
{
    [ZInject] readonly BankShopFactory factory = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly PaymentService paymentService = null!;
    [ZInject] readonly TimeController timeController = null!;
    protected readonly Text offerTitle = Title("", 46), timerLabel = Small("", Colors.Cream, 28);
    protected readonly Image background = new(), patternImage = new() { CatchesTaps = false }, characterImage = new() { CatchesTaps = false };
    protected readonly RewardHighlightWidget highlight = new();
    protected readonly Stack bigRewardRoot = Row(0), rewardsRoot = Column(4);
    protected readonly SaleBadge discountContainer = new();
    protected readonly OldPrice oldPrice = new(30);
    protected readonly KitButton buyButton = new(Tone.Yellow, "", 50);
    /// <summary>
    /// On the same scale as clock.Real, so UpdateTimer can subtract one from the other.
    /// </summary>
    float endRealTime;

    public BankShopSpecialView() : this(400) { }

    public event Action? onBuyClick;
    /// <summary>Once a second, from the offer's end on.</summary>
    public event Action? onTimerEnds;

    public ShopSpecialOfferModel? Offer { get; private set; }
    public override float HeightSizeOffset => 0;

    /// <param name="isPopup">Chooses the larger tiles for the rewards.</param>
    public async Task ApplyOffer(ShopSpecialOfferModel model, bool isPopup, CancellationToken token)
    {
        // Stored before Localize, which reads the name from it. No await stands between this and
        // endRealTime, so the ticker can't pair a new offer with an old end.
        Offer = model;
        Object.Name = $"offer_banner_{model.Id}";
        endRealTime = timeController.GetRealTimeSinceStartup(model.EndTime);
        // The loads below should stop when the view is destroyed, as well as when the caller
        // cancels.
        token = this.GetTokenWithDestroy(token);
        Localize();
        if (model.MascotSprite is { Length: > 0 } mascot) characterImage.Sprite = await Assetry.LoadAssetAsync<Sprite>(mascot, token);
        // Without a path the image keeps the sprite it has, which at first is the tile pattern
        // from Build.
        if (model.PatternSprite is { Length: > 0 } pattern) patternImage.Sprite = await Assetry.LoadAssetAsync<Sprite>(pattern, token);
        ApplyColors(model);
        await ApplyRewards(model, isPopup, token);
        ApplyPrice(model);
    }

    public async Task ApplyRewards(ShopSpecialOfferModel model, bool isPopup, CancellationToken token)
    {
        // Emptied first, so that applying an offer again replaces its tiles. They are then awaited
        // singly, which keeps them in the model's order.
        bigRewardRoot.Object.DestroyChildren();
        rewardsRoot.Object.DestroyChildren();
        foreach (var (item, isBig) in model.GetSubItems())
            await factory.CreateOfferRewardView(item, (isBig ? bigRewardRoot : rewardsRoot).Object, isBig, isPopup, token);
    }

    public void ApplyPrice(ShopSpecialOfferModel model)
    {
        string product = model.ProductName ?? "", productId = model.ProductId ?? "";
        // A discount of 30 shows the badge and the old price beside the real one; 0 hides the
        // badge and blanks the old price.
        bool isCheaper = model.Discount > 0;
        discountContainer.Object.Active = isCheaper;
        discountContainer.Percent = model.Discount;
        oldPrice.Show(isCheaper ? paymentService.GetDiscountPrice(product, productId, model.Discount) : "");
        buyButton.Text = paymentService.GetRealPrice(product, productId);
    }

    public void UpdateTimer()
    {
        if (Offer == null) return;
        double left = endRealTime - clock.Real;
        timerLabel.Value = Helper.GetTimeLocalizedFormat((float)Math.Max(0, left), localizationService);
        // The label stops at zero while left goes on falling: at 0 exactly nothing is raised, at
        // -0.4 the event fires, and again on each later tick. Handlers must bear being called
        // repeatedly.
        if (left < 0) onTimerEnds?.Invoke();
    }

    protected override Component Build()
    {
        patternImage.Sprite = new TilePattern(OfferFace.Cut, .3f, .6f, Radius: 620, Tile: 220);
        return Layers(
            background.Fill(),
            patternImage.Fill(),
            highlight.Size(280, 280).Pin(0, .5f, 290),
            bigRewardRoot.Pin(0, .5f, 280, -6),
            characterImage.Size(220, 220).Pin(0, 0, 480, 108),
            Chip("timer", timerLabel).Pin(0, 1, 114, -46),
            discountContainer.Pin(0, 1, 510, -92),
            offerTitle.Size(380, 64).Pin(1, 1, -222, -60),
            rewardsRoot.Size(372, 160).Pin(1, 1, -222, -174),
            buyButton.Size(372, 104).Pin(1, 0, -222, 76),
            oldPrice.Pin(1, 0, -222, 136));
    }

    protected override void Created()
    {
        // Wired once here and not in ApplyOffer, so applying another offer doesn't add a second
        // handler. The event is read at the click, so the owner may subscribe later.
        buyButton.Clicked += () => onBuyClick?.Invoke();
        Object.Add(new EverySecond(UpdateTimer));
    }

    /// <summary>
    /// Called by ApplyOffer and again when the language changes, which can happen before there is
    /// an offer; hence the null check.
    /// </summary>
    protected override void Localize() => offerTitle.Value = localizationService.LocalizedOrKey(Offer?.Name ?? "");

    void ApplyColors(ShopSpecialOfferModel model)
    {
        background.Sprite = new OfferFace(
            Helper.ToColor(model.FirstBackgroundColor), Helper.ToColor(model.SecondBackgroundColor),
            Helper.ToColor(model.FirstRoundedColor), Helper.ToColor(model.SecondRoundedColor));
        patternImage.Color = Helper.ToColor(model.PatternColor);
        // Without a big slot there is no item, and this step leaves the highlight as it is.
        if (model.GetSubItems().FirstOrDefault(slot => slot.IsBig).Item is { } big) highlight.SetColor(big.Rewards);
        // The model's own highlight colours come after the one taken from the big reward, so they
        // have the last word where they are given.
        if (model.RewardHighlightBackColor is { } back) highlight.SetSecondColor(Helper.ToColor(back));
        if (model.RewardHighlightForwardColor is { } forward) highlight.SetMainColor(Helper.ToColor(forward));
    }
}
