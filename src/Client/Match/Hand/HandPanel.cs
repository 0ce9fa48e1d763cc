/*
 * Lays out the lower panel of the match: a plate, the mana bar, the next card with its caption,
 * and the hand. The layout is built once; afterwards OnManaToggle only hides or shows the mana bar
 * and resizes the plate.
 */
using Engine;
using Halden.Match.Hud;
using Halden.Scenarios;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hand;

/// <summary>What the player fights with, at the lower edge of the window: the mana and the cards. Where nothing costs mana it is lower.</summary>
public sealed class HandPanel : Widget
{
    const float width = 1140, height = 420, belowWindow = 56, noManaOffset = 101;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;

    readonly ManaProgressBar manaBarContainer = new();
    readonly Image plate = new(FieldPlate(42));

    public readonly GameCardsViewController cards = new();

    protected override void Enabled() => eventDispatcher.Subscribe<OnManaToggle>(OnManaToggle);
    protected override void Disabled() => eventDispatcher.Unsubscribe<OnManaToggle>(OnManaToggle);

    protected override Component Build()
    {
        cards.Object.Add(new TutorialUILocator("hand"));
        // 420 / 2 - 56 = 154, so the middle of the panel lies 154 above the lower edge and its
        // last 56 units fall outside the window.
        this.Pin(.5f, 0, 0, height / 2 - belowWindow);
        return Layers(
            plate.Fill(),
            manaBarContainer.Pin(0, 1, 579, -56),
            Small("game_next_card", Colors.Sentence, 28).Pin(0, 0, 134, 264),
            cards.nextCard.Pin(0, 0, 134, 159),
            cards.Pin(0, 0, 652, 196)).Size(width, height);
    }

    void OnManaToggle()
    {
        // Needs a current game, so the event may only be raised while there is one.
        bool hasMana = gameService.CurrentGame!.HasMana;
        manaBarContainer.Object.Active = hasMana;
        plate.Fill(new(0, hasMana ? 0 : noManaOffset, 0, 0));
    }
}
