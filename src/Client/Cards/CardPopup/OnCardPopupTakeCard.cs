using Halden.Data.Cards;
using Halden.Ui.Kit;

namespace Halden.Cards.CardPopup;

/// <summary>The player wants a card in a deck that is full: another one has to make room.</summary>
public sealed record OnCardPopupTakeCard(ICard Card);
