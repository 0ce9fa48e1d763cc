/*
 * Shows that something is going on, by replacing the picture of a ring as time passes. Tick works
 * out from the clock which node is gold and gives the image a new RingFace, which draws links and
 * nodes from that number alone. No progress is stored, so missed ticks only skip nodes.
 */
using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A ring of six linked nodes. While it is shown, the gold one runs round.</summary>
public sealed class BusySign(float size = 180) : Widget, ITickable
{
    const double step = .12;
    readonly Image ring = new(new RingFace(0)) { CatchesTaps = false };

    /// <summary>
    /// A step takes .12 seconds and a round .72. At .5 seconds the division gives 4.17, so node 4
    /// is gold.
    /// </summary>
    public void Tick() => ring.Sprite = new RingFace((int)(Loop.Current.Clock.Unscaled / step) % RingFace.Nodes);

    protected override Component Build() => Layers(ring.Fill()).Size(size, size);

    sealed record RingFace(int Gold) : Sprite
    {
        public const int Nodes = 6;

        public override float Margin => 12;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            // The nodes grow towards the gold one, which pulls them along.
            float radius = area.Width * .38f;
            using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = area.Width * .027f };
            for (int i = 0; i < Nodes; i++)
            {
                line.Color = Colors.Of("#A996E6", .25f + .1f * Behind(i));
                canvas.DrawLine(Place(area, i, radius), Place(area, i + 1, radius), line);
            }
            for (int i = 0; i < Nodes; i++)
            {
                var place = Place(area, i, radius);
                float half = radius * (.3f + .085f * Behind(i)) / 2;
                var face = i == Gold ? new NodeFace(Colors.Of("#FFE97A"), Colors.Of("#FFB01F")) : new NodeFace(Colors.Of("#CDBEF8"), Colors.Of("#7F69C8"));
                face.Draw(canvas, new(place.X - half, place.Y - half, place.X + half, place.Y + half));
            }
        }

        /// <summary>
        /// From 5 for the gold node down to 0 for the one just ahead of it. With node 2 gold, node
        /// 1 gets 4 and node 3 gets 0.
        /// </summary>
        int Behind(int node) => Nodes - 1 - (Gold - node + Nodes) % Nodes;

        static SKPoint Place(SKRect area, int node, float radius)
        {
            // The quarter turn taken off puts node 0 at the top. The remainder brings node 6 back
            // to node 0, which closes the ring of links.
            float angle = (node % Nodes / (float)Nodes - .25f) * MathF.Tau;
            return new(area.MidX + MathF.Cos(angle) * radius, area.MidY + MathF.Sin(angle) * radius);
        }
    }
}
