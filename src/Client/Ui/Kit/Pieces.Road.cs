using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

// What the trophy road is made of.
public static partial class Pieces
{
    static readonly SKColor stoneTop = Colors.Of("#8571C4"), stoneSide = Colors.Of("#40316B");

    /// <summary>A node of a track: gold once it is reached.</summary>
    public static Sprite TrackNode(bool isReached) => isReached
        ? new NodeFace(Colors.Of("#FFE97A"), Colors.Of("#FFB01F"))
        : new NodeFace(Colors.Of("#5D4D92"), Colors.Of("#5D4D92"), .12f);

    /// <summary>A node that shows a prize. It is laid over that of a step.</summary>
    public static Image TrackPrize(Image picture) => Node(70, Filling.Ready.Top, Tone.Lime.Bottom).With(picture.Size(44, 44).Pin(.5f, .5f));

    /// <summary>An upright track of any length; without a filling it is the empty groove.</summary>
    public static Sprite Rail(Filling? filling) =>
        filling == null ? new RailFace(Colors.Deep, Colors.Deep, 4) : new RailFace(filling.Top, filling.Bottom, 0);

    /// <summary>The tile that a prize stands on; it is lit while the prize can be taken.</summary>
    public static Sprite Pedestal(bool isLit) =>
        isLit ? new StoneFace(Colors.Of("#FFD65C"), Colors.Of("#B9620F")) : new StoneFace(stoneTop, stoneSide);

    /// <summary>One stepping stone.</summary>
    public static Image Stone() => new Image(new StoneFace(stoneTop, stoneSide)) { CatchesTaps = false }.Size(84, 54);

    /// <summary>Stepping stones from the middle of one side's edge to both corners of the other side.</summary>
    public static Sprite StonePath(bool leadsRight) => new StonePathFace(leadsRight);

    /// <summary>The ribbon that carries a league's name.</summary>
    public static Sprite Ribbon(bool isTopLeague) => isTopLeague
        ? new RibbonFace(Colors.Of("#F0607A"), Colors.Of("#A8327E"))
        : new RibbonFace(Colors.Of("#8A76CE"), Colors.Of("#57449C"));

    /// <summary>A plate in the colours of the top leagues.</summary>
    public static Sprite SeasonPlate() => new RaisedFace(Colors.Of("#C9457A"), Colors.Of("#772A74"), SKColors.White.Fade(.55f));

    /// <summary>Darkness at the upper or lower end of a list, where more of it is hidden.</summary>
    public static Image EndShadow(bool atTop, float height = 48) => FadingEdge(atTop, Colors.Outline.Fade(.8f), height);

    /// <summary>It may be many screens long, so no image of it is kept.</summary>
    sealed record RailFace(SKColor Left, SKColor Right, float Outline) : Sprite
    {
        public override float Margin => Outline;
        public override bool IsKept => false;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            using var paint = new SKPaint { Color = Colors.Outline };
            if (Outline > 0) canvas.DrawRect(area.Grow(Outline), paint);
            paint.Color = Right;
            canvas.DrawRect(area, paint);
            paint.Color = Left;
            canvas.DrawRect(area with { Right = area.MidX }, paint);
        }
    }

    /// <summary>A thick tile, seen on its corner.</summary>
    sealed record StoneFace(SKColor Top, SKColor Side) : Sprite
    {
        public override void Draw(SKCanvas canvas, SKRect area)
        {
            var face = area with { Bottom = area.Bottom - area.Height * .16f };
            SKPoint left = new(face.Left, face.MidY), right = new(face.Right, face.MidY), front = new(face.MidX, face.Bottom);
            SKPoint down = new(0, area.Bottom - face.Bottom);
            canvas.Fill(Brush.Polygon(0, left, front, front + down, left + down), Side);
            canvas.Fill(Brush.Polygon(0, front, right, right + down, front + down), Motions.Blend(Side, SKColors.Black, .25f));
            canvas.Fill(Brush.Diamond(face.Middle(), face.Width, face.Height), Top);
            canvas.Fill(Brush.Diamond(face.Middle(), face.Width * .88f, face.Height * .88f), SKColors.White.Fade(.14f));
        }
    }

    sealed record StonePathFace(bool LeadsRight) : Sprite
    {
        const float width = 84, height = 54;
        /// <summary>Shares of the way to the middle, where the pedestal lies.</summary>
        static readonly float[] places = [0, .27f, .54f];

        public override float Margin => width / 2;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            float start = LeadsRight ? area.Left : area.Right, end = LeadsRight ? area.Right : area.Left;
            var stone = new StoneFace(stoneTop, stoneSide);
            foreach (float edge in (float[])[area.Top, area.Bottom])
                foreach (float place in places)
                {
                    float x = float.Lerp(start, end, place), y = float.Lerp(edge, area.MidY, place);
                    stone.Draw(canvas, SKRect.Create(x - width / 2, y - height / 2, width, height));
                }
        }
    }

    sealed record RibbonFace(SKColor Top, SKColor Bottom) : Sprite
    {
        const float tail = 64, drop = 20;

        public override float Margin => 38;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            DrawTail(canvas, area, area.Left, 1);
            DrawTail(canvas, area, area.Right, -1);
            new RaisedFace(Top, Bottom, SKColors.White.Fade(.55f), 14, 14).Draw(canvas, SKRect.Inflate(area, -tail, 0));
        }

        void DrawTail(SKCanvas canvas, SKRect area, float end, int inwards)
        {
            float top = area.Top + drop, bottom = area.Bottom + drop, root = end + inwards * tail * 1.6f;
            using var shape = Brush.Polygon(3,
                new(end, top), new(root, top), new(root, bottom), new(end, bottom), new(end + inwards * tail * .5f, (top + bottom) / 2));
            canvas.Shade(shape, area, 8, (0, Colors.Outline), (1, Colors.Outline));
            canvas.Fill(shape, Motions.Blend(Bottom, SKColors.Black, .18f));
        }
    }
}
