using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A channel that fills from the left, with a text over it.</summary>
public sealed class Bar(float height, SKColor top, SKColor bottom, float textPart = .7f) : Widget
{
    const float inset = 4;
    readonly Image fill = new Image(new FillFace(top, bottom, height * .32f - .6f * inset)).Fill(inset);
    readonly Text text = new("", new("Roboto-Black", height * textPart, Colors.Cream, Colors.Outline, Outline: 3));

    public string Text { get => text.Value; set => text.Value = value; }

    /// <summary>From 0 to 1. The fill is never shorter than it is high.</summary>
    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            fill.Object.Active = field > 0;
            fill.Rect.AnchorMax = new(field, 1);
        }
    }

    protected override Component Build() => Layers(fill, text.Fill()).On(Well(height * .32f, .8f)).Height(height);
}

/// <summary>A line with nodes: league, trophy road, loading. The next step shows the icon of its prize.</summary>
public sealed class Way(float value, float best, int steps, string prize) : Widget
{
    protected override Component Build()
    {
        var line = Layers(Line("#8D7BC6", "#8D7BC6", best), Line("#FFE36A", "#FFA51F", value)).On(new FillFace(Colors.Outline, Colors.Outline, 7, Outline: 4, Gloss: 0)).Height(22);
        int next = (int)(value * steps) + 1;
        for (int step = 0; step <= steps; step++) line.With(Stop(step - next).Pin((float)step / steps, .5f));
        return line;
    }

    static Image Line(string top, string bottom, float end)
    {
        var line = new Image(new FillFace(Colors.Of(top), Colors.Of(bottom), 7)).Fill();
        line.Rect.AnchorMax = new(end, 1);
        return line;
    }

    Image Stop(int ahead) => ahead switch
    {
        < 0 => Node(34, Colors.Of("#FFE97A"), Colors.Of("#FFB01F")),
        0 => Node(70, Colors.Of("#F0FF9E"), Colors.Of("#B4E24C")).With(Icon(prize, 40, 0).Pin(.5f, .5f)),
        _ => Node(34, Colors.Of("#5D4D92"), Colors.Of("#5D4D92"), .12f),
    };
}
