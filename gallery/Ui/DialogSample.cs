/*
 * Composes hints, a tooltip beside a busy sign, and an alarm dialog on one dimmed page. The order
 * within Layers matters: the ground comes first, the half dark image over it, and the column last,
 * so that the dimming falls on the ground and not on the pieces shown. All texts are fixed
 * samples, and nothing here reacts to the key.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>Hints, a tooltip and what interrupts the player; the windows of the shell replace it.</summary>
static class DialogSample
{
    [Exhibit("sample_dialogs")]
    static Component Dialogs() =>
        Layers(
            new Ground(Hue.Home).Fill(),
            new Image(Dark(.5f)).Fill(),
            Column(40,
                Row(0, Hint("The deck needs 16 cards", HintMood.Bad)),
                Row(0, Hint("Player number copied", HintMood.Good)),
                Row(80,
                    Column(6,
                        Row(20, Layers(Icon("role_attack", 46).Pin(.5f, .5f)).On(Strip(.85f, 14)).Size(64, 64), new Text("Attacker", new("Roboto-Black", 38, Colors.Ink)), Space()),
                        new Text("Strikes everything in range. Needs energy from a relay nearby.", new("Roboto-Medium", 30, Colors.Of("#54437F"))) { Wraps = true, Align = 0 })
                    .Pad(30, 20, 30, 20).On(new Bubble(Side.Bottom, 127)).Width(620),
                    new BusySign()),
                Column(26,
                    Row(0, AlarmSign("network_warning")),
                    Heading("Connection lost", 54),
                    Sentence("The server does not answer. Check your network and start again."),
                    Row(0, new Key(Tone.Yellow, Icon("refresh", 56, 0, Tone.Yellow.Label), Label(Tone.Yellow, "Restart", 50)).Size(540, 128)))
                .Pad(70, 40, 70, 40).On(AlarmPlate()).Width(920))
            .OnStage());

    /// <summary>
    /// A plate gets its text and mood through Show after it is made. This wrapper returns the
    /// filled plate, so that it can stand inside the nested layout above.
    /// </summary>
    static HintPlate Hint(string text, HintMood mood)
    {
        var hint = new HintPlate();
        hint.Show(text, mood);
        return hint;
    }
}
