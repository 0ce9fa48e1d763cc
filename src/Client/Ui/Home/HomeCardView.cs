using Engine;
using Halden.Data.Cards;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>A place of a deck, with its card or empty.</summary>
public class HomeCardView(float width = 208) : Widget
{
    readonly BaseCardView cardContainer = new(width);

    public event Action<HomeCardView>? OnClick;

    public ICard? Card { get; private set; }
    public RectTransform TooltipRect => Rect;
    public BaseCardView GetBaseCardView() => cardContainer;

    /// <summary>At the player's own level; null empties the place.</summary>
    public virtual void ApplyCard(ICard? card)
    {
        Card = card;
        if (card != null) cardContainer.ApplyCard(card, default);
        cardContainer.Object.Active = card != null;
    }

    protected override Component Build() => Layers(CardSlot(width, Colors.Quiet).Fill(), cardContainer.Fill()).Size(width, 1.2f * width);

    protected override void Created() => Object.Add(new DefaultButton()).Clicked += () => OnClick?.Invoke(this);
}
