/*
 * Shows everything a chest brought at once, then lets the player go on or ask for a film.
 * ApplyResults clears the former tiles, has the factory make new ones, fades them in one after
 * another and then animates the buttons; Append later puts what the film brought in place of its
 * offer. Both keep their tiles in resultsItems, where Append and OfferAdvert find the offer again
 * by its type. Clicks leave through onAdClick and onConfirmClick, so the owner decides what
 * follows.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>All that lay in a chest: the cards fan out above it, the rarest in front, and its money lies below.</summary>
public sealed class ChestResults : Widget
{
    const float resultsOneRewardShowTime = .3f, delayBetweenRewards = .12f;
    const float resultsAdRewardsDelay = .6f, resultsAdRewardsShowTime = .3f, resultsAdRewardsScale = 1.3f;

    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly OpenChestRewardPopupFactory factory = null!;
    readonly ChestCardFan cards = new();
    readonly Stack money = Row(28);
    readonly KitButton adButton =
        new(Tone.Lime, Icon("advert", 66, 0, Tone.Lime.Label), Label(Tone.Lime, "chest_btn_film", 46));
    readonly KitButton confirmButton = new(Tone.Yellow, "general_btn_continue", 60) { Glows = true };
    readonly ButtonAnimation buttonAnimation = new();
    readonly List<OpenChestBaseRewardView> resultsItems = [];

    public event Action? onAdClick, onConfirmClick;

    public Button ConfirmButton => confirmButton;

    /// <param name="hasAd">A film would add something.</param>
    public async Task ApplyResults(ItemData[] rewards, bool hasAd, CancellationToken token)
    {
        // The widget can be filled more than once, so tiles from the last call go first; left in
        // the list, they would fade in again among the new ones.
        foreach (var item in resultsItems) item.Object.Destroy();
        resultsItems.Clear();
        cards.Clear();
        confirmButton.Object.Active = false;
        adButton.Object.Active = false;
        Object.Active = true;
        await CreateRewardViews(rewards, token);
        if (hasAd) await AddAdvert(token);

        var fades = new Sequence(Object);
        // Tile i starts .12 * i seconds in and takes .3 seconds, so neighbours overlap: of five
        // tiles the last starts at .48 and ends at .78.
        foreach (var (i, item) in resultsItems.Index()) fades.Insert(delayBetweenRewards * i, Appear(item, .6f, resultsOneRewardShowTime, Ease.OutBack));
        await fades.ToFrameTask(token);
        KitButton[] buttons = hasAd ? [adButton, confirmButton] : [confirmButton];
        await Task.WhenAll(
            buttons.Select(button => buttonAnimation.Animate(button.Object, ignoreTimeScale: false).ToFrameTask(token)));
    }

    /// <summary>What a film has brought takes the place of its offer and shines.</summary>
    public async Task Append(ItemData[] rewards, CancellationToken token)
    {
        // Copied to an array, because the loop removes from the very list that the query reads.
        foreach (var offer in resultsItems.OfType<OpenChestAdRewardView>().ToArray())
        {
            resultsItems.Remove(offer);
            offer.Object.Destroy();
        }
        var added = await CreateRewardViews(rewards, token);
        var sequence = new Sequence(Object).Pause(resultsAdRewardsDelay);
        // After the first pause each tile takes .6 seconds, half to settle and half to rest, so
        // two tiles start at .6 and 1.2. The highlight is switched on in a callback, since
        // EnableHighlight activates it at once and would run ahead of its tile.
        foreach (var item in added)
            sequence.Append(Appear(item, resultsAdRewardsScale, resultsAdRewardsShowTime, Ease.OutQuad))
                .Append(() => item.EnableHighlight())
                .Pause(resultsOneRewardShowTime);
        await sequence.ToFrameTask(token);
    }

    protected override Component Build() =>
        Layers(
            cards.Fill(), money.Pin(.5f, .5f, 0, -618),
            Row(32, adButton.Width(420), confirmButton.Grow()).Size(952, 152).Pin(.5f, 0, 0, 176));

    protected override void Created()
    {
        Object.Active = false;
        confirmButton.Clicked += () => onConfirmClick?.Invoke();
        adButton.Clicked += AskForAdvert;
    }

    /// <summary>Makes a tile for each card and each currency.</summary>
    async Task<List<OpenChestBaseRewardView>> CreateRewardViews(ItemData[] rewards, CancellationToken token)
    {
        // Entries with the same type and item share one tile: 3 and 4 copies of a card give a
        // single tile of 7. The card is looked up once for each group and stays null for anything
        // but card experience.
        var totals = rewards.GroupBy(reward => (reward.type, reward.item))
            .Select(group => (Item: group.First(), Amount: group.Sum(item => item.count), Card: FindCard(group.First())));
        List<OpenChestBaseRewardView> added = [];
        // A missing rarity sorts last, so currencies follow the cards. Tiles are awaited one by
        // one, which makes this the order of the places in the fan and of the fade-in too.
        foreach (var (item, amount, card) in totals.OrderByDescending(total => total.Card?.Rarity))
        {
            if (card != null)
                added.Add(await factory.CreateCardReward(card, amount, cards.AddPlace(), token));
            else if (item.type == RewardTypeEnum.Currency)
                added.Add(await factory.CreateCurrencyReward(item.currencyItem, amount, money.Object, token));
            else if (item.type == RewardTypeEnum.CardExp)
                EngineConsole.LogError($"Failed to show a reward: Card '{item.item}' not found");
            else
                EngineConsole.LogError($"Failed to show a reward: Unknown reward type '{item.type}'");
        }
        resultsItems.AddRange(added);
        return added;
    }

    ICard? FindCard(ItemData item) => item.type == RewardTypeEnum.CardExp ? cardService.GetCardSync(new(item.item)) : null;

    async Task AddAdvert(CancellationToken token)
    {
        var offer = await factory.CreateAdReward(money.Object, token);
        offer.onClick += AskForAdvert;
        // Added after the rewards, so the offer is the last tile to fade in.
        resultsItems.Add(offer);
    }

    /// <summary>While a film is on its way, nobody can ask for another.</summary>
    public void OfferAdvert(bool isOffered)
    {
        adButton.Object.Active = isOffered;
        foreach (var offer in resultsItems.OfType<OpenChestAdRewardView>()) offer.IsInteractable = isOffered;
    }

    void AskForAdvert() => onAdClick?.Invoke();

    static Sequence Appear(OpenChestBaseRewardView item, float scale, float time, Func<float, float> ease)
    {
        // Scale and alpha are set while the sequence is being built, not when it plays, so a tile
        // that has to wait for its turn is already invisible.
        item.Rect.Scale = new(scale);
        var group = item.Object.GetOrAddComponent<Group>();
        group.Alpha = 0;
        return new Sequence(item.Object).Append(item.Rect.ScaleTo(1, time).Ease(ease)).Join(group.FadeTo(1, time));
    }
}
