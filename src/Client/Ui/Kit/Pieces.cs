using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The words in which templates are written. What has behaviour of its own is a class beside this one: Key, Card, Bar.</summary>
public static class Pieces
{
    public static Stack Row(float spacing, params ReadOnlySpan<Component> parts) => new Stack(false) { Spacing = spacing }.With(parts);
    public static Stack Column(float spacing, params ReadOnlySpan<Component> parts) => new Stack(true) { Spacing = spacing }.With(parts);
    public static Grid Grid(int columns, float spacing, float rowSpacing, params ReadOnlySpan<Component> parts) => new Grid(columns) { Spacing = spacing, RowSpacing = rowSpacing }.With(parts);

    /// <summary>Parts one over the other, each where it is pinned.</summary>
    public static Stack Layers(params ReadOnlySpan<Component> parts) => Row(0, parts);

    /// <summary>Empty room that takes what is left in a row or column.</summary>
    public static Stack Space() => Row(0).Grow();

    public static Text Title(string text) => new(text, Black(56, Colors.Cream) with { Outline = 5, Shadow = 5, Spacing = 1 });
    public static Text Heading(string text = "") => new(text, Black(42, Colors.Cream) with { Shadow = 4 });
    public static Text Label(string text, float size = 36, SKColor? color = null) => new(text, Black(size, color ?? Colors.Cream));
    public static Text Sentence(string text = "", float size = 34) => new(text, new("Roboto-Medium", size, Colors.Sentence)) { Wraps = true };
    public static Text Small(string text, SKColor? color = null) => new(text, new("Roboto-Bold", 26, color ?? Colors.Quiet));

    /// <summary>A text on a key, in the key's own colours.</summary>
    public static Text Label(Tone tone, string text, float size = 46) =>
        new(text, new("Roboto-Black", size, tone.Label, tone.Side, Shadow: tone.HasLightLabel ? 3 : 0));

    public static Image Icon(string name, float size, float shadow = 3, SKColor? tint = null) => new Image(new VectorIcon(name, tint, shadow)) { CatchesTaps = false }.Size(size, size);
    public static Image Node(float size, SKColor top, SKColor bottom, float light = .28f) => new Image(new NodeFace(top, bottom, light)).Size(size, size);

    public static Sprite Plate(float opacity = 1, float cut = 24) => new PlateFace(opacity, cut);
    /// <summary>The background of a page, in two tones of its hue.</summary>
    public static Image Ground(string top, string bottom) => new Image(new Backdrop(Colors.Of(top), Colors.Of(bottom))).Fill();
    public static Sprite Tile() => new TileFace();
    public static Sprite Well(float cut = 14, float opacity = .72f) => new WellFace(cut, opacity);

    /// <summary>A text between two lines that fade outwards.</summary>
    public static Stack Titled(Text title) =>
        Row(30, new Image(new LineFace(true)).Height(18).Grow(), title, new Image(new LineFace(false)).Height(18).Grow());

    /// <summary>A dark strip for a timer or a kind.</summary>
    public static Stack Chip(string icon, string text) =>
        Row(8, Icon(icon, 32, 0), Small(text, Colors.Cream)).Pad(17, 0, 17, 0).On(new FillFace(Colors.Outline.Fade(.6f), Colors.Outline.Fade(.6f), 12, Gloss: 0)).Height(48);

    /// <summary>The small mark of a count or of news on the upper right corner of what it belongs to.</summary>
    public static Component Mark(string text, float x = -14, float y = -6) =>
        Row(0, Label(text, 27)).Pad(14, 0, 14, 0).On(new FillFace(Colors.Of("#FF7383"), Colors.Of("#F0475A"), 11, Outline: 4, Gloss: 0)).Size(44, 44).Pin(1, 1, x, y);

    static TextStyle Black(float size, SKColor color) => new("Roboto-Black", size, color, Colors.Outline, Shadow: 3);
}
