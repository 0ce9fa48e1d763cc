using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

public static partial class Pieces
{
    public const float EdgeShadowHeight = 260;

    /// <summary>A text between two lines that fade outwards.</summary>
    public static Stack Titled(Text title) =>
        Row(30, new Image(new LineFace(true)).Height(18).Grow(), title, new Image(new LineFace(false)).Height(18).Grow());

    /// <summary>The title of a popup that has a <see cref="Close"/> key, which it keeps clear of.</summary>
    public static Stack TitleBar(Text title)
    {
        title.Style = title.Style with { Size = 50 };
        return Titled(title).Pad(100, 0, 100, 0).Height(64);
    }

    /// <summary>The name of a group with a line behind it, perhaps with a timer at its end.</summary>
    public static Stack Header(Text name, Component? end = null)
    {
        var row = Row(34, name, new Image(new LineFace(false)).Height(18).Grow()).Height(56);
        return end == null ? row : row.With(end);
    }

    /// <summary>A dark strip for a timer or a kind.</summary>
    public static Stack Chip(string icon, string text, float height = 48, SKColor? color = null) =>
        Chip(icon, Small(text, color ?? Colors.Cream, height * .58f), height);

    public static Stack Chip(string icon, Text label, float height = 48) =>
        Row(8, Icon(icon, height * .66f, 0), label).Pad(height * .35f, 0, height * .35f, 0).On(Strip(cut: height * .26f)).Height(height);

    /// <summary>The small mark of a count or of news on a corner of what it belongs to: (1, 1) is the upper right one.</summary>
    public static Component Mark(string text, float x = -14, float y = -6, float cornerX = 1, float cornerY = 1)
    {
        var face = new FillFace(Colors.Of("#FF7383"), Colors.Of("#F0475A"), 11, Outline: 4, Gloss: 0);
        var mark = Row(0, Label(text, 27)).Pad(14, 0, 14, 0).On(face).Height(44).Pin(cornerX, cornerY, x, y);
        mark.Rect.Minimum = new(44);
        return mark;
    }

    /// <summary>Says that something can be upgraded.</summary>
    public static Image UpgradeMark(float size) =>
        Node(size, Filling.Ready.Top, Filling.Ready.Bottom)
        .With(Icon("arrow_up", size * .5f, 0, Tone.Lime.Label).Pin(.5f, .5f));

    /// <summary>The player's level on its node.</summary>
    public static Image Level(Text number, float size = 90) => Node(size, Colors.Of("#9C86EE"), Colors.Of("#5A45A6"), .16f).With(number.Pin(.5f, .5f));

    /// <summary>A place in a ranking; the first three stand on gold, silver and copper.</summary>
    public static Component Place(int place)
    {
        (string Top, string Bottom)[] metals = [("#FFF3A6", "#FFB722"), ("#FFFFFF", "#B9B2D6"), ("#FFC79A", "#C96A2B")];
        if (place > metals.Length) return Layers(Label($"{place}", 32, Colors.Sentence).Pin(.5f, .5f)).Size(74, 74);
        var (top, bottom) = metals[place - 1];
        return Node(62, Colors.Of(top), Colors.Of(bottom)).With(new Text($"{place}", new("Roboto-Black", 32, Tone.Yellow.Label)).Pin(.5f, .5f));
    }

    /// <summary>The button that closes a popup, in the corner of its content.</summary>
    public static KitButton Close() => new KitButton(Tone.Red, Icon("close", 39)).Size(88, 88).Pin(1, 1, -36, -32);

    /// <summary>Stands above a message that something has gone wrong.</summary>
    public static Image AlarmSign(Image icon) =>
        new Image(new NodeFace(Colors.Of("#7A3560"), Colors.Of("#4A2350"), .04f)) { CatchesTaps = false }
        .Size(190, 164).With(icon.Pin(.5f, .5f));

    /// <summary>Where a popup shows a card's figure: tiles in the colours of its rarity, fading into the plate below.</summary>
    public static Image Stage(Rarity rarity, float height) => new Image(new StageFace(rarity)) { CatchesTaps = false }.Height(height);

    /// <summary>White light over a bar, unseen until it gets an alpha.</summary>
    public static Image Flash(float cut) => new(new FillFace(SKColors.White, SKColors.White, cut, Gloss: 0)) { CatchesTaps = false, Alpha = 0 };

    /// <summary>What has been bought already, in place of its price.</summary>
    public static Stack Bought(string text) =>
        Row(8, Icon("check", 37, 0, Colors.Growth), Label(text, 31, Colors.Growth)).On(Well(17, .5f)).Height(80);

    /// <summary>Darkens an edge of a list that goes on behind it. It begins transparent.</summary>
    public static Image EdgeShadow(bool atTop)
    {
        // Nothing shows through behind the top bar, which has to be read over the list. There it has the colour of the tab bar.
        var dark = atTop ? Colors.Of("#21173C") : Colors.Of("#0C0718", .6f);
        var shadow = FadingEdge(atTop, dark, EdgeShadowHeight, start: atTop ? .48f : 0);
        shadow.Alpha = 0;
        return shadow;
    }

    static Image FadingEdge(bool atTop, SKColor dark, float height, float start = 0)
    {
        var clear = dark.Fade(0);
        var shadow = new Image(atTop ? new ShadeFace(dark, clear, start) : new ShadeFace(clear, dark, start)) { CatchesTaps = false }.Fill();
        float edge = atTop ? 1 : 0;
        shadow.Rect.AnchorMin = new(0, edge);
        shadow.Rect.AnchorMax = new(1, edge);
        shadow.Rect.Pivot = new(.5f, edge);
        shadow.Rect.SizeDelta = new(0, height);
        return shadow;
    }

    /// <summary>An empty place for a card.</summary>
    public static Stack CardSlot(float width, SKColor color) =>
        Layers(Icon("plus", width * .28f, 0, color).Pin(.5f, .5f)).On(new CardPlace(color)).Size(width, width * 1.2f);

    /// <summary>Lies over a card that the player does not have yet and says what opens it.</summary>
    public static Component Lock(float width, Component condition) =>
        Layers(Icon("lock", width * .38f, 5).Pin(.5f, .6f), condition.Pin(.5f, 0, 0, width * .14f)).On(new CardShade()).Fill();

    /// <summary>A page's background, darkened for a prize or a result that has the whole window to itself.</summary>
    public static Stack Dusk(Hue hue) => Layers(new PageBackground(hue).Fill(), new Image(Dark(.45f)).Fill()).Fill();

    /// <summary>Tiles that shine around a prize; pin its middle to theirs.</summary>
    public static Image Shine(float radius, SKColor? color = null, float strength = .65f, float tile = 216) =>
        new Image(new LitTiles(color, strength, tile)) { CatchesTaps = false }.Size(2 * radius, 2 * radius);
}
