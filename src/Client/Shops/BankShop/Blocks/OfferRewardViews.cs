/*
 * Lays out the parts of ShopItemView in two other ways: as one large picture, and as a row with
 * title, icon and amount. The base class fills the labels and pictures and turns on the container
 * that fits the reward, so Build here has to place all four containers. Both views have HasPrices
 * off, so ApplyItem skips discount, prices and availability, and those parts are not placed. The
 * sizes of pictures and letters follow from the one number given to the constructor.
 */
using Engine;
using Halden.Data;
using Halden.Shops.Items;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.BankShop.Blocks;

/// <summary>The main reward of a special offer: a large picture, which tells what it holds when it is tapped.</summary>
[Template("offer_reward")]
public class OfferRewardView(float size) : ShopItemView
{
    public OfferRewardView() : this(350) { }

    protected override bool ShowDetailsOnClick => true;
    protected override bool HasPrices => false;

    protected override Component Build()
    {
        // The card view is scaled, not resized: 350 / 200 gives 1.75, and the popup's 520 gives
        // 2.6.
        baseCardView.Rect.Scale = new(size / 200);
        return Layers(
            Section(cardContainer, baseCardView, cardAmountLabel),
            Section(currencyContainer, currencyImage.Size(size, size), currencyAmountLabel),
            Section(randomCardsContainer, randomCardsIconImage.Size(.8f * size, .8f * size), randomCardsAmountLabel),
            Section(chestContainer, chestIconImage.Size(size, size), chestAmountLabel)).On(null).Size(size, size);
    }

    Stack Section(Stack container, Component picture, Text amount)
    {
        // Passing the label's own colour keeps it, since Outlined brings a whole new style.
        amount.Style = Outlined("", size * .19f, amount.Color).Style;
        return container.With(picture.Pin(.5f, .5f), amount.Pin(.2f, .2f)).Fill();
    }
}

[Template("offer_reward_popup")]
public sealed class OfferRewardPopupView() : OfferRewardView(520);

/// <summary>A line in the list of what a special offer gives: its name, an icon, and how many.</summary>
[Template("offer_reward_small")]
public class OfferRewardSmallView(float height) : ShopItemView
{
    public OfferRewardSmallView() : this(52) { }

    protected override bool ShowDetailsOnClick => true;
    protected override bool HasPrices => false;
    /// <summary>
    /// Keeps ShowRarity from adding a second line to the title of a one-line row.
    /// </summary>
    protected override bool ShowsRarity => false;
    protected override RewardIconTypeEnum IconType => RewardIconTypeEnum.Mini;

    protected override Component Build()
    {
        titleLabel.Style = Outlined("", height * .66f).Style;
        baseCardView.HideLevel(true).Rect.Scale = new(height / 150);
        // Behind a number, some languages would have to bend the name.
        return Row(12,
            titleLabel,
            Section(cardContainer, baseCardView, cardAmountLabel),
            Section(currencyContainer, currencyImage.Size(height, height), currencyAmountLabel),
            Section(randomCardsContainer, randomCardsIconImage.Size(height, height), randomCardsAmountLabel),
            Section(chestContainer, chestIconImage.Size(height, height), chestAmountLabel)).On(null).Height(height);
    }

    /// <summary>
    /// Loads the asset directly, and a null key gives the question icon.
    /// </summary>
    protected override Task<Sprite> LoadPicture(string? key, CancellationToken token) =>
        Assetry.LoadAssetAsync<Sprite>(key ?? "icons/question", token);

    Stack Section(Stack container, Component picture, Text amount)
    {
        amount.Style = Outlined("", height * .72f, amount.Color).Style;
        container.Spacing = 12;
        container.Rect.Minimum = new(height);
        return container.With(Layers(picture.Pin(.5f, .5f)).Size(height, height), amount);
    }
}

[Template("offer_reward_popup_small")]
public sealed class OfferRewardPopupSmallView() : OfferRewardSmallView(72);
