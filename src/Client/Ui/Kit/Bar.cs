using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A channel that fills from the left, with a text over it.</summary>
/// <param name="textPart">The size of the text as a part of the height.</param>
public sealed class Bar(float height, Filling filling, float textPart = .7f, bool hasWell = true) : Widget
{
    readonly Flow flow = new(height) { Filling = filling };
    readonly Text text = new("", new("Roboto-Black", height * textPart, Colors.Cream, Colors.Outline, Outline: 3));

    public string Text { get => text.Value; set => text.Value = value; }
    public Filling Filling { get => flow.Filling; set => flow.Filling = value; }

    /// <summary>From 0 to 1.</summary>
    public float Value { get => flow.Value; set => flow.Value = value; }
    /// <summary>How far a gain that is offered would fill it.</summary>
    public float Next { get => flow.Next; set => flow.Next = value; }

    /// <summary>A strip of light runs over the fill until the tween is killed.</summary>
    public Tween Shine() => flow.Shine();

    protected override Component MakeAnother() => new Bar(height, Filling, hasWell: hasWell);

    protected override Component Build() => Layers(flow.Fill(), text.Fill()).On(hasWell ? Well(height * .32f, .8f) : null).Height(height);

    /// <summary>All that moves in the channel.</summary>
    sealed class Flow(float height) : Graphic
    {
        const float inset = 4;
        readonly float cut = Math.Max(2, height * .32f - .6f * inset);

        public required Filling Filling { get; set => Set(ref field, value); }
        public float Value { get; set => Set(ref field, Math.Clamp(value, 0, 1)); }
        public float Next { get; set => Set(ref field, Math.Clamp(value, 0, 1)); }

        protected override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
        {
            canvas.Translate(inset, inset);
            float width = size.Width - 2 * inset, high = size.Height - 2 * inset;
            Draw(Colors.Growth.Fade(.55f), Colors.Growth.Fade(.55f), Next > Value ? Next : 0, 0);
            Draw(Filling.Top, Filling.Bottom, Value, .32f);

            void Draw(SKColor top, SKColor bottom, float part, float gloss)
            {
                // Never shorter than it is high, or its corners would not fit.
                float length = Math.Min(width, Math.Max(width * part, high * 1.05f));
                if (part > 0) pictures.Draw(canvas, new FillFace(top, bottom, cut, Gloss: gloss), new(length, high));
            }
        }
    }
}
