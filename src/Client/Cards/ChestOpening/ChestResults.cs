using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Ui;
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
        foreach (var item in resultsItems) item.Object.Destroy();
        resultsItems.Clear();
        cards.Clear();
        adButton.Object.Active = confirmButton.Object.Active = false;
        Object.Active = true;
        CreateRewardViews(rewards);
        if (hasAd) AddAdvert();

        var fades = new Sequence(Object);
        foreach (var (i, item) in resultsItems.Index()) fades.Insert(delayBetweenRewards * i, Appear(item, .6f, resultsOneRewardShowTime, Ease.OutBack));
        await fades.ToFrameTask(token);
        KitButton[] buttons = hasAd ? [adButton, confirmButton] : [confirmButton];
        await Task.WhenAll(
            buttons.Select(button => buttonAnimation.Animate(button.Object, ignoreTimeScale: false).ToFrameTask(token)));
    }

    /// <summary>What a film has brought takes the place of its offer and shines.</summary>
    public Task Append(ItemData[] rewards, CancellationToken token)
    {
        foreach (var offer in resultsItems.OfType<OpenChestAdRewardView>().ToArray())
        {
            resultsItems.Remove(offer);
            offer.Object.Destroy();
        }
        var sequence = new Sequence(Object).Pause(resultsAdRewardsDelay);
        foreach (var item in CreateRewardViews(rewards))
            sequence.Append(Appear(item, resultsAdRewardsScale, resultsAdRewardsShowTime, Ease.OutQuad))
                .Append(() => item.EnableHighlight())
                .Pause(resultsOneRewardShowTime);
        return sequence.ToFrameTask(token);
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
    OpenChestBaseRewardView[] CreateRewardViews(ItemData[] rewards)
    {
        var groups = rewards.GroupBy(reward => (reward.type, reward.item)).ToLookup(group => group.Key.type, group => group.ToArray());
        foreach (var type in groups.Where(group => group.Key is not (RewardTypeEnum.CardExp or RewardTypeEnum.Currency)))
            EngineConsole.LogError($"Failed to show a reward: Unknown reward type '{type.Key}'");
        var found = groups[RewardTypeEnum.CardExp]
            .Select(group => (Card: FindCard(group[0].item), Amount: group.Sum(item => item.count)))
            .Where(entry => entry.Card != null)
            .OrderByDescending(entry => entry.Card!.Rarity)
            .Select(entry => (entry.Card!, entry.Amount));
        var moneyViews = groups[RewardTypeEnum.Currency]
            .Select(group => new OpenChestCurrencyRewardView(group[0].currencyItem, group.Sum(item => item.count)))
            .Select(view => AddTo(money, view));
        OpenChestBaseRewardView[] added = [.. cards.Add([.. found]), .. moneyViews];
        resultsItems.AddRange(added);
        return added;
    }

    ICard? FindCard(string? id)
    {
        var card = cardService.GetCardSync(new(id));
        if (card == null) EngineConsole.LogError($"Failed to show a reward: Card '{id}' not found");
        return card;
    }

    void AddAdvert()
    {
        var offer = AddTo(money, new OpenChestAdRewardView());
        offer.onClick += AskForAdvert;
        resultsItems.Add(offer);
    }

    /// <summary>While a film is on its way, nobody can ask for another.</summary>
    public void OfferAdvert(bool isOffered)
    {
        adButton.Object.Active = isOffered;
        foreach (var offer in resultsItems.OfType<OpenChestAdRewardView>()) offer.IsInteractable = isOffered;
    }

    void AskForAdvert() => onAdClick?.Invoke();

    static T AddTo<T>(Stack parent, T view) where T : Component
    {
        parent.With(view);
        return view;
    }

    static Sequence Appear(OpenChestBaseRewardView item, float scale, float time, Func<float, float> ease)
    {
        item.Rect.Scale = new(scale);
        var group = item.Object.GetOrAddComponent<Group>();
        group.Alpha = 0;
        return new Sequence(item.Object).Append(item.Rect.ScaleTo(1, time).Ease(ease)).Join(group.FadeTo(1, time));
    }
}
