/*
 * Lays out a home page with fixed sample content: a league panel, a deck panel and four keys. The
 * texts and numbers are literals, and the cards come from SampleDeck. The one piece of behaviour
 * here is the Battle key, whose click opens a confirm popup.
 */
using Halden.Ui.ConfirmPopup;
using Halden.Ui.Kit;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>The page between matches: league, active deck, the way into battle.</summary>
public sealed class HomePage : Widget
{
    [ZInject] readonly ConfirmPopupPresenter confirm = null!;

    /// <summary>
    /// Public, so that other code can reach the keys; this class attaches a handler to Battle
    /// alone.
    /// </summary>
    public readonly Key
        Shop = new(Tone.Slate, Column(4, Icon("shop_coin", 66, 4), Label("2d 4h", 26))),
        Gift = new(Tone.Slate, Column(4, Icon("gift", 88, 5), Label("11:42:08", 28))) { Cut = 28 },
        Battle = new(Tone.Yellow, Icon("battle", 100, 0, Tone.Yellow.Label), Label(Tone.Yellow, "BATTLE", 76)) { Glows = true, Cut = 32 },
        Slots = new(Tone.Slate, Column(4, Icon("slots", 88, 5), Label("Free spin", 27, Colors.Growth))) { Cut = 28 };

    protected override Component Build() =>
        Column(24,
            Row(20, League().Grow(), Shop.Size(144, 128)),
            Deck(),
            Space(),
            Row(24, Gift.Size(168, 172).With(Mark("2")), Battle.Height(172).Grow(), Slots.Size(168, 172)))
        .Pad(32, 148, 32, 234);

    /// <summary>
    /// A click handler can't be awaited, so the task is started and let go.
    /// </summary>
    protected override void Created() => Battle.Clicked += () => AskForBattle().Forget();

    static Stack League() =>
        Row(24,
            Icon("rating", 100, 5),
            Column(18,
                Row(8, Label("Copper League II", 34), Space(), Icon("trophy", 34), Label("1 486", 34)),
                new Way { Value = .62f, Best = .7f }.Steps(4, "chest_small")).Grow())
        .Pad(16, 0, 28, 0).On(Plate(.85f)).Height(128);

    /// <summary>
    /// Sixteen sample cards in four columns make four rows.
    /// </summary>
    static Stack Deck() =>
        Column(0,
            Row(8, Label("Tin and Thunder", 38), Icon("edit", 34), Space(), Sentence("Average", 28), Label("3.8", 38), Icon("mana_drop", 40)).Height(92),
            Grid(4, 22, 16, [.. SampleDeck.Cards]))
        .Pad(59, 0, 59, 26).On(Plate(.62f));

    /// <summary>
    /// The action handed to the popup turns the Battle key off, and nothing in this class turns it
    /// on again. Object.Life ties the request to the life of this page.
    /// </summary>
    Task AskForBattle() => confirm.LoadAndShowWindow("Into battle?", "Your deck <color=#FEDC1B>Tin and Thunder</color> meets a player of your league.", "Fight",
        ConfirmPopupView.StyleEnum.Blue, () => Battle.IsInteractable = false, null, Object.Life);
}
