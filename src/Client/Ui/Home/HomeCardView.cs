using Engine;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>A place of a deck or of a list, with its card or empty. Its object is named after what it shows.</summary>
public class HomeCardView : Widget
{
    [ZInject] protected readonly UserCardsController userCardsController = null!;

    /// <summary>The card's face, and the empty place that shows without it.</summary>
    protected readonly BaseCardView cardContainer;
    protected readonly Stack emptyPlace;

    /// <summary>Carries both, and takes the clicks.</summary>
    protected readonly DefaultButton cardButton = new();

    public HomeCardView(float width = 208)
    {
        cardContainer = new(width);
        emptyPlace = CardSlot(width, Colors.Growth);
        cardButton.With(emptyPlace.Fill(), cardContainer.Fill()).Size(width, 1.2f * width);
        cardButton.Clicked += () => OnClick?.Invoke(this);
    }

    public delegate void CardClickedEvent(HomeCardView view);

    public event CardClickedEvent? OnClick;

    public ICard? Card { get; private set; }
    public RectTransform TooltipRect => cardButton.Rect;

    public BaseCardView GetBaseCardView() => cardContainer;

    /// <summary>At the player's own level.</summary>
    public void ApplyCard(ICard card) => ApplyCard(card, userCardsController.GetCardLevel(card.Id));

    public virtual void ApplyCard(ICard card, int level)
    {
        Object.Name = $"card_{card}";
        Card = card;
        cardContainer.Object.Active = true;
        cardContainer.ApplyCard(card, level, CancellationToken.None).Forget();
    }

    public virtual void ClearCard()
    {
        Object.Name = "card_none";
        Card = null;
        cardContainer.ClearCard();
        cardContainer.Object.Active = false;
    }

    /// <summary>Removes everybody who listens to its clicks.</summary>
    public virtual void ResetSubscriptions() => OnClick = null;

    protected override Component Build() => cardButton;
}
