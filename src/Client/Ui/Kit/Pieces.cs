using Engine;
using Halden.Services.Localization;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>
/// The words in which templates are written: how parts stand, texts, icons, materials.
/// A text that is a key of the game's texts is shown in the player's language.
/// Larger pieces without behaviour are in Pieces.Parts; what has behaviour of its own is a class beside this one:
/// KitButton, Card, Bar.
/// </summary>
public static partial class Pieces
{
    public static Stack Row(float spacing, params ReadOnlySpan<Component> parts) => new Stack(false) { Spacing = spacing }.With(parts);
    public static Stack Column(float spacing, params ReadOnlySpan<Component> parts) => new Stack(true) { Spacing = spacing }.With(parts);
    public static Grid Grid(int columns, float spacing, float rowSpacing, params ReadOnlySpan<Component> parts) =>
        new Grid(columns) { Spacing = spacing, RowSpacing = rowSpacing }.With(parts);

    /// <summary>Parts one over the other, each where it is pinned.</summary>
    public static Stack Layers(params ReadOnlySpan<Component> parts) => Row(0, parts);

    /// <summary>Empty room that takes what is left in a row or column.</summary>
    public static Stack Space() => Row(0).Grow();

    /// <summary>The greatest moments: victory.</summary>
    public static Text Display(string text, float size = 158) => Write(text, Black(size, Colors.Cream) with
    {
        Outline = size * .063f,
        Shadow = size * .063f,
        Spacing = size * .025f,
        Gradient = [Colors.Of("#FFF3A6"), Colors.Of("#FFD12E"), Colors.Of("#FFA51F")],
    });
    /// <summary>As large as a victory, but nothing to celebrate.</summary>
    public static Text DullDisplay(string text, float size = 158) =>
        Write(text, Display("", size).Style with { Gradient = [Colors.Cream, Colors.Sentence, Colors.Quiet] });
    public static Text Title(string text, float size = 56) =>
        Write(text, Black(size, Colors.Cream) with { Outline = size * .085f, Shadow = size * .085f, Spacing = 1 });
    public static Text Heading(string text = "", float size = 42) => Write(text, Black(size, Colors.Cream) with { Shadow = 4 });
    public static Text Label(string text, float size = 36, SKColor? color = null) => Write(text, Black(size, color ?? Colors.Cream));
    public static Text Sentence(string text = "", float size = 34) => Write(text, new("Roboto-Medium", size, Colors.Sentence), wraps: true);
    /// <summary>The name of a value: one line in the colour of sentences.</summary>
    public static Text Caption(string text, float size) => Write(text, new("Roboto-Medium", size, Colors.Sentence));

    /// <summary>Dark texts for the pale faces of tooltips and tickets.</summary>
    public static Text Ink(string text, float size) => Write(text, new("Roboto-Black", size, Colors.Ink));

    public static Text InkSentence(string text)
    {
        var label = Write(text, new("Roboto-Medium", 30, Colors.Of("#54437F")), wraps: true);
        label.Align = 0;
        return label;
    }

    public static Text Small(string text, SKColor? color = null, float size = 26) => Write(text, new("Roboto-Bold", size, color ?? Colors.Quiet));

    /// <summary>A text that lies over the field, a picture or a bar.</summary>
    public static Text Outlined(string text, float size, SKColor? color = null) =>
        Write(text, Black(size, color ?? Colors.Cream) with { Outline = Math.Max(3, size * .12f) });

    /// <summary>A text on a button, in the button's own colours.</summary>
    public static Text Label(Tone tone, string text, float size = 46) =>
        Write(text, new("Roboto-Black", size, tone.Label, tone.Side, Shadow: tone.HasLightLabel ? 3 : 0));

    public static Image Icon(string name, float size, float shadow = 3, SKColor? tint = null) =>
        new Image(new VectorIcon(name, tint, shadow)) { CatchesTaps = false }.Size(size, size);

    /// <summary>A picture by the key that data names it with, as "art/chest_gold".</summary>
    public static Image Illustration(string key, float size) => new Image(Assetry.LoadSprite(key)) { CatchesTaps = false }.Size(size, size);

    public static Image Node(float size, SKColor top, SKColor bottom, float light = .28f) =>
        new Image(new NodeFace(top, bottom, light)) { CatchesTaps = false }.Size(size, size);

    /// <summary>A material: a plate informs, a well is sunk into it, a tile can be tapped as a whole.</summary>
    public static Sprite Plate(float opacity = 1, float cut = 24) => new PlateFace(opacity, cut);
    public static Sprite Well(float cut = 14, float opacity = .72f) => new WellFace(cut, opacity);
    public static Sprite Tile() => new RaisedFace(Colors.Of("#6B4F93"), Colors.Of("#43306B"), Colors.Of("#D3C6FF", .7f));

    /// <summary>A plate for a prize.</summary>
    public static Sprite BrightPlate() => new PlateFace(1, 26, "#56458E", "#34275F");
    /// <summary>The row of one value of a card; that of its unit is lighter.</summary>
    public static Sprite PropertyPlate(bool isSub) => isSub ? new RowFace("#4A3A7A", "#4A3A7A", 0, 14) : new RowFace("#42336E", "#42336E", 0, 14);

    /// <summary>A pale note on the corner of a key.</summary>
    public static Sprite Ticket() => new FillFace(Colors.Cream, Colors.Of("#DCCFF2"), 12, Outline: 4, Gloss: 0);

    /// <summary>A plate for what has gone wrong.</summary>
    public static Sprite AlarmPlate() => new PlateFace(1, 36, "#5A2B55", "#2C1A42");
    /// <summary>A row of a list; the player's own is blue.</summary>
    public static Sprite RowPlate(bool isOwn = false) => isOwn ? new RowFace("#3F73D8", "#28509F", .5f) : new RowFace("#4B3B7C", "#3A2C64");
    /// <summary>A row that somebody has said: its tip points to his side of a chat.</summary>
    public static Sprite SpeechPlate(bool isOwn) => new SpeechFace((RowFace)RowPlate(isOwn), TipAtRight: isOwn);
    /// <summary>What belongs to a side. Where two pieces meet they have no cut.</summary>
    public static Sprite SidePlate(SideTone side, float left = 28, float right = 28) =>
        new RaisedFace(side.PanelTop, side.PanelBottom, SKColors.White.Fade(.45f), left, right);
    /// <summary>Stands over the field: the clock, the hand.</summary>
    public static Sprite FieldPlate(float cut = 25) => new RaisedFace(Colors.Of("#5B4A95"), Colors.Of("#2C2050"), Colors.Of("#C9B9FF", .8f), cut, cut, 0);
    /// <summary>Darkness over all that lies behind a window.</summary>
    public static Sprite Dark(float opacity = .74f) => new ShadeFace(Colors.Of("#0F0920", opacity), Colors.Of("#0F0920", opacity));
    /// <summary>A dark strip under something that must be read over a picture.</summary>
    public static Sprite Strip(float opacity = .6f, float cut = 12) => new FillFace(Colors.Outline.Fade(opacity), Colors.Outline.Fade(opacity), cut, Gloss: 0);

    static Text Write(string text, TextStyle style, bool wraps = false)
    {
        var label = new Text(text, style) { Wraps = wraps };
        if (text != "") label.Object.Add(new LocalizedLabel(text));
        return label;
    }

    static TextStyle Black(float size, SKColor color) => new("Roboto-Black", size, color, Colors.Outline, Shadow: 3);
}
