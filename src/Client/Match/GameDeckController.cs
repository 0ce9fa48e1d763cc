/*
 * Deals a hand and a pile to each player whose deck is known when OnGameInitialized arrives, and
 * then serves selecting, taking, giving and peeking. The nested Player holds slots, pile and
 * selection, while this class asks the input validator, applies the training rules and raises the
 * events. Playing a card takes several calls: TakeSelectedCard empties the slot, TakeFromDeck
 * fetches a successor, AddToHand fills the gap and AddToDeck puts the played card last. The taking
 * must come first, since AddToHand throws while no slot is empty.
 */
using System.Text;
using Engine;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match;

/// <summary>
/// The cards of a match: what each player holds, draws and has selected. Taking a card empties its place in the hand;
/// once it is played the next one of the pile comes there and the played one goes to the pile's end.
/// In a training all cards stay in the hand.
/// </summary>
public sealed partial class GameDeckController : IInitializable, IDisposable
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    /// <summary>
    /// Replaced as a whole for each match. A player whose deck GetDeck does not know has no entry
    /// here.
    /// </summary>
    Dictionary<PlayerId, Player> players = [];

    /// <summary>A card is being played, and the server has not answered yet.</summary>
    public bool IsLocked { get; set; }
    public bool IsValidGame => gameService.IsValidGame;

    /// <summary>Whose hand is used: in a training also the opponent's.</summary>
    public PlayerId SelectedPlayerId
    {
        get;
        set
        {
            // The event is raised even when the same player is set again.
            field = value;
            eventDispatcher.Trigger<OnTowerBuildAreaChanged>();
        }
    }

    bool IsTraining => gameService.GameMode == GameModeEnum.Training;

    public void Initialize() => eventDispatcher.Subscribe<OnGameInitialized>(OnGameInitialized);
    public void Dispose() => eventDispatcher.Unsubscribe<OnGameInitialized>(OnGameInitialized);

    // Selection

    public void SelectSlot(PlayerId player, int slot)
    {
        var hand = players[player];
        var card = hand.Hand[slot];
        // Without a validator the call yields null, which is not false, so the selection goes
        // through. The null position asks about the card alone, before a cell is known.
        if (gameController.GetInputValidator()?.Invoke(player, card, null) == false)
        {
            EngineConsole.Log($"Failed to select a slot: Input validator failed {card}");
            return;
        }
        hand.Select(slot);
        SelectedPlayerId = player;
        eventDispatcher.Trigger<OnSelectedSlotChanged>();
    }

    public void SelectBonusSlot(PlayerId player, bool select)
    {
        var hand = players[player];
        // Only selecting is validated; giving up the bonus card cannot be refused. Either way
        // Player.SelectBonus sets the slot selection to -1.
        if (select && gameController.GetInputValidator()?.Invoke(player, hand.Bonus, null) == false)
        {
            EngineConsole.Log($"Failed to select a bonus slot: Input validator failed {hand.Bonus}");
            return;
        }
        hand.SelectBonus(select);
        eventDispatcher.Trigger<OnSelectedSlotChanged>();
    }

    public void DeselectSlot(PlayerId player)
    {
        // Clears the selection of the bonus card as well, because Player.Select resets both.
        players[player].Select(-1);
        eventDispatcher.Trigger<OnSelectedSlotChanged>();
    }

    public bool IsBonusCardSelected(PlayerId player) => Find(player) is { IsBonusCardSelected: true };
    /// <summary>-1 for none.</summary>
    public int GetSelectedSlotIndex(PlayerId player) => players[player].SelectedSlotIndex;

    // The bonus card

    public ICard? GetBonusCard(PlayerId player) => Find(player)?.Bonus;
    public EntityId GetBonusCardSourceEntityId(PlayerId player) => Find(player)?.BonusSourceEntityId ?? default;

    public void SetBonusCard(PlayerId player, ICard? card, EntityId source)
    {
        players[player].SetBonus(card, source);
        Changed(player);
    }

    // Taking and giving

    public ICard? TakeSelectedCard(PlayerId player) => IsBonusCardSelected(player) ? TakeBonusCard(player) : TakeFromHand(player);

    public ICard? TakeFromHand(PlayerId player)
    {
        // Null for an unknown player or when no slot is selected. The selection itself stays, so a
        // second call finds the emptied slot and returns null too, except in a training.
        if (Find(player) is not { SelectedSlotIndex: >= 0 and var slot } hand) return null;
        var card = hand.Hand[slot];
        if (IsTraining) return card;
        hand.Hand[slot] = null;
        Changed(player);
        return card;
    }

    public ICard? TakeBonusCard(PlayerId player)
    {
        var card = GetBonusCard(player);
        // SetBonusCard indexes players directly and would throw for a player without an entry,
        // hence the check.
        if (!IsTraining && players.ContainsKey(player)) SetBonusCard(player, null, default);
        return card;
    }

    public ICard? TakeFromDeck(PlayerId player, int offset)
    {
        var deck = players[player].Deck;
        // The search starts at offset and skips cards that are also in the hand. With A and B in
        // the hand and a pile of A, C, offset 0 finds index 1: C is taken and A stays in front. No
        // OnPlayerDeckChanged is raised here; AddToHand raises it once the card has its place.
        int index = players[player].GetFromDeck(offset);
        if (index < 0) return null;
        var card = deck[index];
        deck.RemoveAt(index);
        return card;
    }

    /// <summary>At the end of the pile.</summary>
    public void AddToDeck(PlayerId player, ICard? card)
    {
        // In a training the card never left the hand, so putting it back would make a second one.
        if (IsTraining) return;
        players[player].Deck.Add(card);
        Changed(player);
    }

    /// <summary>Into the first empty place.</summary>
    public void AddToHand(PlayerId player, ICard? card)
    {
        if (IsTraining) return;
        var hand = players[player].Hand;
        // With A, empty, C, empty in the hand, the card goes to slot 1.
        int slot = Array.IndexOf(hand, null);
        if (slot < 0) throw new InvalidOperationException("Can't add to hand: No slots");
        hand[slot] = card;
        Changed(player);
    }

    public void ReplaceHandCard(PlayerId player, int slot, ICard? card)
    {
        // The card that was in the slot is dropped and not returned to the pile. Unlike AddToHand
        // this also works in a training.
        if (Find(player) is not { Hand: var hand }) EngineConsole.LogError("Can't find player");
        else if (slot < 0 || slot >= hand.Length) EngineConsole.LogError($"Wrong slot index {slot}");
        else
        {
            hand[slot] = card;
            Changed(player);
        }
    }

    public void SetPlayerDeck(PlayerId player, CardId[] cards)
    {
        if (Find(player) is not { } hand)
        {
            EngineConsole.LogError($"Can't find player {player}");
            return;
        }
        // The hand must be empty before dealing: FillHand skips pile cards that the hand still
        // contains, so old cards would keep their new copies out. The bonus card and the selection
        // are not touched.
        Array.Clear(hand.Hand);
        hand.Deck.Clear();
        Deal(hand, cards);
        Changed(player);
    }

    // Looking

    /// <param name="available">Take the first card there is when the asked place has none.</param>
    /// <param name="offset">A place of the hand; -1 for the selected one.</param>
    public ICard? PeekFromHand(PlayerId player, bool available, int offset)
    {
        // Comes before the lookup, which would throw for a player without an entry.
        if (!IsValidGame && !gameService.IsPreparingTraining) return null;
        var hand = players[player].Hand;
        // With nothing selected the offset stays -1, and ElementAtOrDefault turns that into null.
        // If the hand is empty, B, C and offset is 0, the result is B with available and null
        // without.
        if (offset == -1) offset = GetSelectedSlotIndex(player);
        return hand.ElementAtOrDefault(offset) ?? (available ? Array.Find(hand, card => card != null) : null);
    }

    /// <summary>
    /// Searches as TakeFromDeck does, so it shows the card which that would take while hand and
    /// pile stay unchanged.
    /// </summary>
    public ICard? PeekFromDeck(PlayerId player, int offset) => players[player].GetFromDeck(offset) is var index and >= 0 ? players[player].Deck[index] : null;

    public void PrintPlayerDeck()
    {
        if (!IsValidGame || Find(gameService.PlayerId) is not { Hand: var hand, Deck: var deck }) return;
        // Empty places are numbered but not counted: four slots with one empty and a pile of four
        // give a count of 7 and numbers up to 8.
        int held = hand.Count(card => card != null), number = 0;
        var text = new StringBuilder($"Player {gameService.PlayerId} deck (count {held + deck.Count})\n--- HAND ({held}/{hand.Length}) ---\n");
        foreach (var card in hand) text.Append($"{++number}. {card?.ToString() ?? "<empty>"}\n");
        text.Append($"--- DECK ({deck.Count}) ---\n");
        foreach (var card in deck) text.Append($"{++number}. {card}\n");
        EngineConsole.Log(text.ToString());
    }

    void OnGameInitialized(OnGameInitialized ev)
    {
        IsLocked = false;
        // Must be emptied before AddPlayer, since Add throws on an id that is already present.
        players = [];
        foreach (var player in ev.PlayerIds.Where(id => id != Constants.noPlayer)) AddPlayer(player);
        // Set last because the setter raises an event: a handler that looks up cards then finds
        // those of the new match.
        SelectedPlayerId = gameService.PlayerId;
    }

    void AddPlayer(PlayerId player)
    {
        if (gameService.GetDeck(player) is not { } deck)
        {
            EngineConsole.Log($"Deck of {player} is empty");
            return;
        }
        // A training deck is made from the same playable cards that are counted here, so the hand
        // has a slot for each of them.
        var hand = new Player(deck, IsTraining ? cardService.GetPlayableCardsSync().Count() : settings.handSize);
        Deal(hand, deck.Cards);
        if (!CardId.IsNullOrEmpty(deck.BonusCard)) hand.SetBonus(cardService.GetCardSync(deck.BonusCard), default);
        players.Add(player, hand);
    }

    void Deal(Player hand, CardId[] cards)
    {
        // Empty ids are left out, so the pile can be shorter than the list. FillHand then moves
        // cards from its front into the slots and logs a warning for each slot it cannot fill.
        hand.Deck.AddRange(cards.Where(card => !CardId.IsNullOrEmpty(card)).Select(cardService.GetCardSync));
        hand.FillHand();
    }

    /// <summary>
    /// For callers that accept a missing player; indexing players directly throws instead.
    /// </summary>
    Player? Find(PlayerId player) => players.GetValueOrDefault(player);
    void Changed(PlayerId player) => eventDispatcher.Trigger(new OnPlayerDeckChanged(player));
}
