/*
 * Lays out the slot machine's window and wires its controls to the spin and jackpot code. Build
 * assembles the pieces, Created connects the buttons and reels, and Enabled and Disabled pair the
 * subscriptions to jackpot news. Bind then fills in what depends on data: the symbols, a starting
 * line, the odds and the pool. The reels, the spin button and the reward light made here are
 * driven by the spin code, which also decides through SpinComplete whether the window may close.
 */
using Engine;
using Halden.Data.Profile;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SlotMachine;

/// <summary>The toy machine's window. This file lays it out; its spins and its jackpot are in the files beside this one.</summary>
[Template("slots")]
public sealed partial class SlotsView : BaseView
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly SlotsService slotsService = null!;
    readonly ToyMachine machine = new();
    /// <summary>
    /// From left to right the end times are .45 to .55, .8 to .9 and 1.15 to 1.25, which do not
    /// overlap. OnSpinReady waits for as many reports as there are reels here.
    /// </summary>
    readonly Reel[] reels = [MakeReel(0), MakeReel(1), MakeReel(2)];
    readonly SpinButton spinButton = new();
    readonly CloseButton flagCloseButton = new();
    readonly Image rewardBack = Shine(520);
    readonly Stack rewardPosition = Layers(), odds = Row(24);
    /// <summary>
    /// Holds the film button, so that it can be disabled during a spin or auto-spin without
    /// touching the button's own state.
    /// </summary>
    readonly Group filmGate = new();
    /// <summary>
    /// Sprites by symbol id; empty until Bind, so no line can be drawn before it.
    /// </summary>
    Dictionary<string, Sprite> symbols = [];

    public event Action? onClose;

    /// <summary>
    /// While the jackpot popup is open, both keys press its button and can't reach the controls
    /// behind it.
    /// </summary>
    public override Button? EscapeButton => jackpotPopupRoot.Object.Active ? jackpotPopupButton : flagCloseButton;
    public override Button? EnterButton => jackpotPopupRoot.Object.Active ? jackpotPopupButton : spinButton;

    public void Bind(Dictionary<string, Sprite> symbolSprites, long currentJackpotValue, UserProfileModel? lastWinner, long lastWinJackpotValue)
    {
        symbols = symbolSprites;
        // The machine greets the player with a random jackpot line; if it is too short, the reels
        // left over are logged and not moved.
        string[] line = slotsService.GetRandomJackpotPatternSymbols();
        foreach (var (i, reel) in reels.Index())
        {
            reel.SetSymbols(symbols);
            if (i < line.Length) reel.JumpTo(line[i]);
            else EngineConsole.LogError($"Failed to set jackpot symbol for reel {i}: Bad jackpot pattern (must be 3 symbols)");
        }
        // Needs the symbols set above, as the rows look up their pictures there.
        ShowOdds();
        targetJackpot = new(currentJackpotValue, lastWinJackpotValue, lastWinner);
        // Shows the pool at once; counting up from the old amount is kept for news that comes
        // while the window is open.
        UpdateJackpot(immediate: true);
    }

    public void OnCloseClick()
    {
        // Closing in mid-spin would hide the reels before the prize is shown, so the click is
        // ignored until they rest.
        if (SpinComplete) onClose?.Invoke();
    }

    protected override Component Build()
    {
        foreach (var reel in reels) machine.AddReel(reel);
        machine.Marquee.With(BuildMarquee().Fill());
        machine.Tray.With(BuildLastWinner().Fill());
        var oddsPlate = Column(6, Titled(Heading("slots_odds_title", 32)), odds).Pad(32, 14, 32, 18).On(Plate(.8f));
        var toy = Layers(
            Shine(760, strength: .45f).Pin(.5f, .5f, 0, 260),
            spinButton.Fill(),
            machine.Pin(.5f, .5f, 0, 230),
            oddsPlate.Width(1016).Pin(.5f, .5f, 0, -530),
            BuildFilmButton().Pin(.5f, .5f, -415, -834),
            rewardBack.Pin(.5f, .5f, 0, 170),
            rewardPosition.Pin(.5f, .5f, 0, 170));
        // The lever stands behind the cabinet, the light of a prize too.
        rewardBack.Object.Index = 1;
        var stage = Layers(toy.Size(1080, 1920).Pin(.5f, .5f), flagCloseButton.Size(88, 88).Pin(1, 1, -76, -76));
        // The popup comes last and fills the whole page, so that it covers the machine and the
        // close button.
        return Layers(new PageBackground(Hue.Home).Fill(), stage.OnStage(), BuildJackpotPopup().Fill()).On(null);
    }

    protected override void Created()
    {
        // Read before any count has moved the label; ShowJackpot adds its hop to this position.
        jackpotLabelDefaultPosition = jackpotLabel.Rect.AnchoredPosition;
        flagCloseButton.Clicked += OnCloseClick;
        spinButton.OnSpin += OnSpinClick;
        spinButton.OnAutoSpin += OnAutoSpinClick;
        jackpotPopupButton.Clicked += OnJackpotPopupButtonClick;
        showLastWinnerProfile.Clicked += OnShowLastJackpotWinner;
        foreach (var reel in reels) reel.OnSpinReady += OnSpinReady;
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnUpdateJackpotValue>(OnUpdateJackpotValue);
        eventDispatcher.Subscribe<OnJackpotHeroChanged>(OnJackpotWinnerCommand);
        // A showing that was cancelled halfway can leave the light or the popup on, so both are
        // hidden whenever the window is enabled.
        rewardBack.Object.Active = false;
        jackpotPopupRoot.Object.Active = false;
    }

    protected override void Disabled()
    {
        // A spin still waiting out its auto-spin delay sees this and ends without paying.
        autoSpin = false;
        eventDispatcher.Unsubscribe<OnUpdateJackpotValue>(OnUpdateJackpotValue);
        eventDispatcher.Unsubscribe<OnJackpotHeroChanged>(OnJackpotWinnerCommand);
    }

    /// <summary>Each turns a little longer than the one at its left.</summary>
    static Reel MakeReel(int place) => new(shown: 4)
    {
        centerIndex = 2,
        size = 164,
        spacing = 6,
        arcOffset = 0,
        arcSizeDelta = 44,
        startMinSpeed = 160,
        startMaxSpeed = 320,
        startAcceleration = 900,
        startOffset = 40,
        speed = 2000,
        endTime = new(.45f + .35f * place, .55f + .35f * place),
        endLongTime = new(.6f + .5f * place),
        endTargetSpeed = 600,
        endMinSpeed = 140,
        endMaxSpeed = 300,
        endAcceleration = 1200,
        endDeceleration = 6000,
        endOffset = 24,
    };

    Group BuildFilmButton()
    {
        var caption = Label(Tone.Lime, "slots_btn_film", 26);
        caption.Wraps = true;
        var icons = Row(8, Icon("advert", 52, 0, Tone.Lime.Label), Icon("token", 52, 0));
        var filmButton = new KitButton(Tone.Lime, Column(4, icons, caption.Width(160))).Named("filmButton");
        // Sits on the gate's object, beside the button it is given.
        filmGate.Object.Add(new SlotAdButton(filmButton) { animationScale = 1.04f });
        return filmGate.With(filmButton.Fill()).Size(186, 160);
    }

    /// <summary>The text has a line for each pattern, in their order, and a last one for a loss.</summary>
    void ShowOdds()
    {
        // Bind may run again, so the old columns go first. The copy is needed because destroying a
        // child changes the list being walked.
        foreach (var column in odds.Object.Children.ToArray()) column.Destroy();
        string[] patterns = [.. slotsService.GetAllPatternIds()];
        // Lines and patterns are paired by position. A line beyond the last pattern gets a null id
        // and so no pictures; a pattern beyond the last line gets no row.
        var rows = localizationService.LocalizedOrKey("slots_odds").Split('\n')
            .Select((text, i) => BuildOddsRow(patterns.ElementAtOrDefault(i), text)).ToArray();
        // Rounded up, so that an odd row goes to the left: 7 rows make columns of 4 and 3. Split
        // yields at least one line, so the chunk size is never 0.
        foreach (var half in rows.Chunk((rows.Length + 1) / 2)) odds.With(Column(0, half).Align(0, 1).Width(464));
    }

    Component BuildOddsRow(string? pattern, string text)
    {
        string[] line = slotsService.GetLine(pattern, out _) ?? [];
        // Three pictures of 46 that overlap by 8 take 3 × 46 − 2 × 8 = 122. The width is fixed so
        // that the text of a row without pictures lines up with the others. A symbol without a
        // sprite throws here.
        var pictures = Row(-8, [.. line.Select(id => new Image(symbols[id]).Size(46, 46))]).Width(122);
        return Row(12, pictures, Caption(text, 28)).Align(0, .5f).Height(50).Named($"odds_{pattern}");
    }
}
