/*
 * Lays a row of parts over a drawn face and updates both from the button's state. Setting Tone,
 * Glows or Cut ends in ShowState, which picks the face's sprite, recolours the content when the
 * button is off, shrinks a pressed button and moves the content down with its face. The parts live
 * in their own stack, so Show can replace them without touching the face.
 */
using Engine;
using Halden.Services.Audio;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The button of the kit: it is thick, and its face goes down when it is pressed.</summary>
public sealed class KitButton : Button, IMeasured
{
    // The part of the height that the button's side shows below its face.
    const float side = .085f;
    static readonly SKColorFilter off = SKColorFilter.CreateBlendMode(Tone.Off.Label, SKBlendMode.SrcIn);
    readonly Image face = new();
    readonly Stack content = new(false) { Spacing = 12 };
    readonly Group shade = new();

    public KitButton(Tone tone, params ReadOnlySpan<Component> parts)
    {
        Tone = tone;
        Object.Add(face);
        content.Object.Add(shade);
        this.With(content.With(parts));
        Object.Add(new ButtonPlaySound());
        ShowState();
    }

    public KitButton(Tone tone, string text, float size = 46) : this(tone, Pieces.Label(tone, text, size)) { }

    public Tone Tone
    {
        get;
        set
        {
            // Runs before the field changes, because the old label colour tells which texts follow
            // the tone; a text in another colour keeps its style. The constructor sets Tone before
            // it adds the parts, so no text is compared while the field is still null.
            foreach (var text in content.Object.GetBelow<Text>(inactive: true))
                if (text.Style.Color == field.Label) text.Style = Pieces.Label(value, "", text.Style.Size).Style;
            field = value;
            ShowState();
        }
    }

    public bool Glows { get; set { field = value; ShowState(); } }
    public float? Cut { get; init { field = value; ShowState(); } }
    public float Spacing { init => content.Spacing = value; }

    public string Text { set => content.Object.GetBelow<Text>(inactive: true).First().Value = value; }

    /// <summary>Replaces what stands on the button.</summary>
    public void Show(params ReadOnlySpan<Component> parts)
    {
        foreach (var part in content.Object.Children.ToArray()) part.Destroy();
        content.With(parts);
    }

    public float Measure(int axis) => axis == 0 ? content.Rect.Wish(0) + 56 : 92;

    protected override Component MakeAnother() => new KitButton(Tone);

    protected override void ShowState()
    {
        face.Sprite = new ButtonFace(IsInteractable ? Tone : Tone.Off, IsPressed, Glows, Cut);
        shade.Filter = IsInteractable ? null : off;
        Rect.Scale = new(IsPressed ? .9f : 1);
        var room = content.Rect;
        // At rest the content spans .085 to 1 of the height. Pressed, drop is .065 and it spans
        // .02 to .935, so it moves down but keeps its share of .915.
        float drop = IsPressed ? side - .02f : 0;
        room.AnchorMin = new(0, side - drop);
        room.AnchorMax = new(1, 1 - drop);
    }
}
