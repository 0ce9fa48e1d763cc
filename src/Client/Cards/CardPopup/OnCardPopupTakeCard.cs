using Halden.Data.Cards;

namespace Halden.Cards.CardPopup;

/// <summary>The player wants a card in a deck that is full: another one has to make room.</summary>
public sealed record OnCardPopupTakeCard(ICard Card);
