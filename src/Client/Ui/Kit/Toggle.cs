/*
 * Switches its state on each tap and derives its whole look from IsOn and IsInteractable in Show.
 * The constructor, a change of IsOn and ShowState all lead there, so a new visual detail belongs
 * in Show.
 */
using Engine;
using Halden.Common;
using Halden.Services.Audio;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>Something that is on or off; a tap switches it.</summary>
public sealed class Toggle : Button
{
    const float width = 132, height = 68, knob = 64;
    static readonly Sprite on = new FillFace(Colors.Of("#86B93C"), Colors.Of("#A9DA45"), 18, Gloss: 0), off = Well(18);
    readonly Image channel = new();
    readonly Image key = new Image { CatchesTaps = false }.Size(knob, knob);
    readonly Image mark = new Image { CatchesTaps = false }.Pin(.5f, .5f, 0, 3);

    public Toggle()
    {
        this.Size(width, height).With(channel.Fill(), key.With(mark));
        Object.Add(new ButtonPlaySound(AudioConstant.switchFlip));
        Clicked += () => IsOn = !IsOn;
        Show();
    }

    /// <summary>The player or the game has switched it.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get;
        set
        {
            // Setting the same value again raises no event. Otherwise the look is updated first,
            // so listeners find the switch already in its new state.
            if (field == value) return;
            field = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    protected override void ShowState() => Show();

    void Show()
    {
        // Being disabled outranks being on: such a switch keeps its check mark and its place at
        // the right, but loses the lime and the green channel.
        var tone = !IsInteractable ? Tone.Off : IsOn ? Tone.Lime : Tone.Slate;
        channel.Sprite = IsOn && IsInteractable ? on : off;
        key.Sprite = new ButtonFace(tone, Cut: 15);
        mark.Sprite = new VectorIcon(IsOn ? "check" : "close", tone.HasLightLabel ? Colors.Sentence : tone.Label);
        mark.Size(IsOn ? 34 : 26, IsOn ? 34 : 26);
        // (132 - 64) / 2 - 2 = 32 from the middle, which leaves a gap of 2 at the end.
        float place = (width - knob) / 2 - 2;
        key.Pin(.5f, .5f, IsOn ? place : -place);
    }
}
