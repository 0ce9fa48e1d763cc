/*
 * Wraps a BaseCardView in a clickable place of fixed size. The card itself is kept by the inner
 * view, and a click is passed on with that view as its argument, for ProfileDeckView to handle.
 */
using Engine;
using Halden.Data.Cards;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.Profile;

/// <summary>A place of a profile's deck.</summary>
public sealed class ProfileCardView : Widget
{
    public delegate void CardClickedEvent(BaseCardView cardView);

    const float width = 106;

    readonly BaseCardView baseCardView = new(width);

    /// <summary>Only while it shows a card.</summary>
    public event CardClickedEvent? OnClick;

    /// <summary>
    /// Read from the inner view at the moment of asking, so there is no second copy to keep in
    /// step.
    /// </summary>
    public ICard? Card => baseCardView.Card;

    /// <summary>At the player's own level.</summary>
    public Task ApplyCard(ICard card, CancellationToken token) => baseCardView.ApplyCard(card, token);
    public Task ApplyCard(ICard card, int level, CancellationToken token) => baseCardView.ApplyCard(card, level, token);
    public void ClearCard() => baseCardView.ClearCard();

    /// <summary>
    /// The height follows from the width: 1.2 times 106 is 127.2.
    /// </summary>
    protected override Component Build() => Layers(baseCardView.Fill()).Size(width, 1.2f * width);

    protected override void Created() => Object.Add(new DefaultButton()).Clicked += () =>
    {
        if (Card != null) OnClick?.Invoke(baseCardView);
    };
}
