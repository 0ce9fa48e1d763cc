using Engine;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>A place of a deck, with its card or empty.</summary>
public class HomeCardView(float width = 208) : Widget
{
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly BaseCardView cardContainer = new(width);

    public event Action<HomeCardView>? OnClick;

    public ICard? Card { get; private set; }
    public RectTransform TooltipRect => Rect;
    public BaseCardView GetBaseCardView() => cardContainer;

    public void ApplyCard(ICard card) => ApplyCard(card, userCardsController.GetCardLevel(card.Id));

    public virtual void ApplyCard(ICard card, int level)
    {
        Card = card;
        Object.Name = $"card_{card.Id}";
        cardContainer.ApplyCard(card, level, Object.Life).Forget();
        cardContainer.Object.Active = true;
    }

    public virtual void ClearCard()
    {
        Card = null;
        Object.Name = "card_none";
        cardContainer.Object.Active = false;
    }

    protected override Component Build() => Layers(CardSlot(width, Colors.Quiet).Fill(), cardContainer.Fill()).Size(width, 1.2f * width);

    protected override void Created() => Object.Add(new DefaultButton()).Clicked += () => OnClick?.Invoke(this);
}
