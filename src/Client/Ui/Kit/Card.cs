/*
 * Stacks the images and texts of a card and keeps them in step with its properties. The
 * constructor fills the containers, Build only places them, and the setters swap sprites and
 * filters on the layers. For a card that cannot be paid yet, the ordinary layers turn dull and a
 * coloured copy of frame and picture, made by ShowColors, is uncovered over them from below.
 * Rarity, Picture, HasLevel and Paid all lead to ShowColors, because the copy depends on each of
 * them.
 */
using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A card's face. Its place is reserved by its width; it is 1.2 times as high.</summary>
public class Card : Widget
{
    /// <summary>
    /// The dull filter leaves a tenth of the colour and .6 of the light, the paid one half of the
    /// colour and .88 of the light. So even the part that is paid looks weaker than a card that can
    /// be played.
    /// </summary>
    static readonly SKColorFilter dull = Fade(.9f, .6f), paid = Fade(.5f, .88f);
    readonly float width;
    readonly Image halo = Layer(), colors = Layer(), line = Layer();
    readonly Image spellSign;

    public readonly Stack backgroundContainer = Layers(), cardContainer = Layers(), manaContainer = Layers(), levelContainer = Layers();
    public readonly Image frameImage = Layer(), artImage = Layer(), levelBg = Layer();
    public readonly Text manaLabel, levelLabel;

    public Card(float width = 208)
    {
        this.width = width;
        bool isSmall = width < CardMeasure.Small;
        // Measures are in parts of 200 of the width. On small cards the drop and the level take a
        // larger share, to stay readable.
        float unit = width / 200, drop = (isSmall ? 90 : 66) * unit;
        manaLabel = new("", new("Roboto-Black", drop * .52f, Colors.Cream, Colors.Of("#5A2405"), Outline: drop * .055f));
        levelLabel = Label("", (isSmall ? 46 : 25) * unit);
        colors.Filter = paid;
        colors.From = Side.Bottom;
        line.Sprite = new ShadeFace(Colors.Of("#FFC069"), Colors.Of("#FFC069"));
        backgroundContainer.With(halo);
        levelContainer.With(levelBg, levelLabel.Pin(.5f, 0, 0, (isSmall ? 36 : 26) * unit));
        manaContainer.With(new Image(new DropFace()) { CatchesTaps = false }.Fill(), manaLabel.Pin(.5f, .5f, 0, -drop * .1f));
        colors.With(line.Size(.94f * width, 4 * unit));
        manaContainer.Size(drop, drop).Pin(1, 1, (isSmall ? -26 : -20) * unit, (isSmall ? -30 : -22) * unit);
        spellSign = Node(drop, Colors.Of("#E08BFF"), Colors.Of("#8A2BD0")).With(Icon("spell", drop * .62f, 0, Colors.Cream).Pin(.5f, .5f));
        spellSign.Pin(0, 1, (isSmall ? 26 : 22) * unit, (isSmall ? -30 : -24) * unit).Object.Active = false;
        // Later layers lie on top: the coloured copy covers the picture, but not the level, the
        // mana or the spell sign.
        cardContainer.With(artImage, colors, levelContainer.Fill(), manaContainer, spellSign);
        colors.Object.Active = false;
    }

    public Card(string picture, Rarity rarity, int? level, int? mana = null, float width = 208) : this(width)
    {
        Rarity = rarity;
        Picture = Assetry.LoadSprite($"cards/{picture}");
        // Without a level the text is empty. Level 7 reads "7" on a small card and "Level 7" on
        // others.
        levelLabel.Value = level == null || HasShortLevel ? $"{level}" : $"Level {level}";
        manaLabel.Value = $"{mana}";
        manaContainer.Object.Active = mana != null;
    }

    /// <summary>A small card has room for the level's number alone.</summary>
    protected bool HasShortLevel => width < CardMeasure.Small;

    /// <summary>
    /// The initial value goes straight into the field without running the setter, so frame and foot
    /// get their sprites only once a rarity is assigned.
    /// </summary>
    public Rarity Rarity
    {
        get;
        set
        {
            field = value;
            frameImage.Sprite = new CardFrame(value);
            levelBg.Sprite = new CardFoot(value);
            ShowColors();
        }
    } = Rarity.Common;

    public Sprite? Picture
    {
        get;
        set
        {
            field = value;
            ShowPicture();
        }
    }

    /// <summary>Without a level the card has no foot, and its picture stands on the frame.</summary>
    public bool HasLevel
    {
        get => levelContainer.Object.Active;
        set
        {
            levelContainer.Object.Active = value;
            ShowPicture();
        }
    }

    public bool IsSpell { set => spellSign.Object.Active = value; }

    /// <summary>The bright frame of a chosen card.</summary>
    public SKColor? Halo { set => halo.Sprite = value == null ? null : new CardHalo(value.Value); }

    /// <summary>
    /// The part of its cost that can be paid already: a card that is too dear is dull, and its colours return from below.
    /// Null for a card that can be played.
    /// </summary>
    public float? Paid
    {
        get;
        set
        {
            // True only on a change between null and a number. A rising number then just moves the
            // edge of the colours, without new filters or sprites.
            bool isOther = value == null != (field == null);
            // Must come before ShowWhetherPaid, which reads the new value through Paid.
            field = value;
            if (isOther) ShowWhetherPaid();
            if (value == null) return;
            colors.Amount = value.Value;
            // Both anchors get the same height, so the line keeps its thickness and sits on the
            // edge of the colours: at .25 a quarter of the way up. It is a child of the colours
            // and vanishes with them.
            line.Rect.AnchorMin = new(.5f, value.Value);
            line.Rect.AnchorMax = new(.5f, value.Value);
            line.Object.Active = value < 1;
        }
    }

    protected override Component Build() => Layers(backgroundContainer.Fill(), frameImage, cardContainer.Fill()).On(null).Size(width, 1.2f * width);

    void ShowWhetherPaid()
    {
        // Hidden graphics are included, so that they have the right filter when they are shown
        // later.
        Graphic[] layers = [frameImage, artImage, .. manaContainer.Object.GetBelow<Graphic>(inactive: true)];
        foreach (var layer in layers) layer.Filter = Paid == null ? null : dull;
        levelBg.Filter = Paid == null ? null : paid;
        colors.Object.Active = Paid != null;
        ShowColors();
    }

    void ShowPicture()
    {
        artImage.Sprite = Picture == null ? null : new CardPicture(Picture, HasLevel);
        ShowColors();
    }

    /// <summary>
    /// Needs both a picture and a price that is still open; otherwise the layer is left empty.
    /// </summary>
    void ShowColors() => colors.Sprite = Paid == null || Picture == null ? null : new WholeCard(Rarity, Picture, HasLevel);

    static Image Layer() => new Image { CatchesTaps = false }.Fill();

    /// <summary>Takes a part of the colour and of the light away.</summary>
    static SKColorFilter Fade(float part, float light)
    {
        const float red = .2126f, green = .7152f, blue = .0722f;
        float Mix(float own, float weight) => light * ((1 - part) * own + part * weight);
        return SKColorFilter.CreateColorMatrix(
        [
            Mix(1, red), Mix(0, green), Mix(0, blue), 0, 0,
            Mix(0, red), Mix(1, green), Mix(0, blue), 0, 0,
            Mix(0, red), Mix(0, green), Mix(1, blue), 0, 0,
            0, 0, 0, 1, 0,
        ]);
    }
}
