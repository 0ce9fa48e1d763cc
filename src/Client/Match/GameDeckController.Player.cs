using Halden.Common;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Quillfen.Stratum.Logging;

namespace Halden.Match;

public sealed partial class GameDeckController
{
    /// <summary>The cards of one player. Every card exists once, so a second copy of one that is in the hand waits until that has left.</summary>
    public sealed class Player(DeckModel sourceDeck, int handSize)
    {
        public ICard?[] Hand { get; } = new ICard?[handSize];
        /// <summary>The pile to draw from, front first.</summary>
        public List<ICard?> Deck { get; } = [];
        public DeckModel SourceDeck => sourceDeck;
        public ICard? Bonus { get; private set; }
        public EntityId BonusSourceEntityId { get; private set; }
        /// <summary>-1 for none.</summary>
        public int SelectedSlotIndex { get; private set; } = -1;
        public bool IsBonusCardSelected { get; private set; }

        public void Select(int slot)
        {
            SelectedSlotIndex = slot;
            IsBonusCardSelected = false;
        }

        public void SelectBonus(bool select)
        {
            SelectedSlotIndex = -1;
            IsBonusCardSelected = select;
        }

        public void SetBonus(ICard? card, EntityId source)
        {
            Bonus = card;
            BonusSourceEntityId = source;
        }

        /// <summary>The next card of the pile that is not in the hand; -1 for none.</summary>
        public int GetFromDeck(int offset) => offset < Deck.Count ? Deck.FindIndex(offset, card => !Hand.Contains(card)) : -1;

        public void FillHand()
        {
            for (int slot = 0; slot < Hand.Length; slot++)
                if (GetFromDeck(0) is var next and >= 0)
                {
                    Hand[slot] = Deck[next];
                    Deck.RemoveAt(next);
                }
                else EngineConsole.LogWarning("Can't get card");
        }
    }
}
