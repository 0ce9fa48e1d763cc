/*
 * Shows whether the top league season runs or rests, in a popup with two panels of which each
 * Apply method leaves one visible. The resting panel has the player's rating and a countdown,
 * which Tick renews while that panel is active. Both buttons only raise onClose, with a flag that
 * tells them apart, so what follows is up to the subscriber. One of the Apply methods has to be
 * called for each use, since Content hides neither panel.
 */
using Engine;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TopLeague;

/// <summary>One of two panels: the season runs, or it rests.</summary>
[Template("top_league_start_popup")]
public sealed class TopLeagueChangeEventPopupView : Popup, ITickable
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Stack activeContainer = Column(24), inactiveContainer = Column(24);
    readonly Text timerLabel = Label("", 52), ratingLabel = Label("", 44);
    readonly KitButton confirmButton = new(Tone.Yellow, "general_btn_continue"), silentCloseButton = Close();
    double lastUpdateTime;
    /// <summary>
    /// A moment on the scale of clock.Real, not of clock.Scaled, which only paces the refresh.
    /// </summary>
    float endRealTime;

    /// <summary>With whether the popup was only waved away.</summary>
    public event Action<bool>? onClose;

    public override Button? EscapeButton => silentCloseButton;
    public override Button? EnterButton => confirmButton;

    public void ApplyActiveState()
    {
        activeContainer.Object.Active = true;
        inactiveContainer.Object.Active = false;
    }

    public void ApplyInactiveState(float nextStartRealTime)
    {
        ratingLabel.Value = GuiHelpers.ToNumberString(userController.FallproofRating);
        endRealTime = nextStartRealTime;
        // Fills the label before the panel appears, or it would be blank or out of date until the
        // next Tick.
        UpdateTimer();
        activeContainer.Object.Active = false;
        inactiveContainer.Object.Active = true;
    }

    public void UpdateTimer()
    {
        lastUpdateTime = clock.Scaled;
        // A start that has passed shows as zero: with endRealTime 100 and clock.Real 130 the
        // difference is -30, and Max makes it 0.
        timerLabel.Value = Helper.GetTimeLocalizedFormat(Math.Max(0, endRealTime - (float)clock.Real), localizationService);
    }

    public void Tick()
    {
        // The time left is worked out anew from the real clock at each refresh, so late or uneven
        // ticks add no error.
        if (inactiveContainer.Object.Active && clock.Scaled - lastUpdateTime >= 1) UpdateTimer();
    }

    protected override Component Content()
    {
        activeContainer.With(
            Trophy(Shine(290, tile: 140)),
            Title("top_league_active_title"),
            Sentence("top_league_active_text"));
        inactiveContainer.With(
            Trophy(Shine(290, Colors.Line, tile: 140)),
            Title("top_league_waiting_title"),
            Sentence("top_league_waiting_text"),
            Row(14, Icon("timer", 52), timerLabel),
            Row(12, Label("top_league_waiting_rating", 36, Colors.Sentence), Space(), Icon("trophy", 44), ratingLabel)
                .Pad(28, 0, 28, 0).On(RowPlate()).Height(100));
        return Column(40, activeContainer, inactiveContainer, confirmButton.Height(124), silentCloseButton);
    }

    protected override void Created()
    {
        confirmButton.Clicked += () => onClose?.Invoke(false);
        silentCloseButton.Clicked += () => onClose?.Invoke(true);
    }

    static Stack Trophy(Image light) => Layers(light.Pin(.5f, .5f), Illustration("leagues/comet_view", 420).Pin(.5f, .5f)).Height(470);
}
