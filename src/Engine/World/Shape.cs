/*
 * Builds solids out of flat triangles and turns them into an indexed mesh. The solids break down
 * into quads and triangles that end in Triangle, which moves them by the current place, works out
 * the normal and appends three corners to the body. At therefore has to come before the solids it
 * is meant for, while Settle recolours only what is in the body by then. Mesh comes last: it
 * merges equal corners, writes the indices and puts the outline's hull behind those of the body.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Flat-shaded solids put together into one mesh. `At` places the solids that follow it; solids stand on their origin.
/// x is right, y up, z away from the viewer; angles are degrees.
/// </summary>
public sealed class Shape
{
    /// <summary>
    /// Three corners in a row make one triangle. They are already placed, so a later change of
    /// place leaves them where they are.
    /// </summary>
    readonly List<Vertex> body = [];
    Matrix4x4 place = Matrix4x4.Identity;

    /// <summary>
    /// Replaces the former place and does not add to it: At(x: 1).At(y: 2) ends at x 0, y 2.
    /// </summary>
    public Shape At(float x = 0, float y = 0, float z = 0, float yaw = 0, float pitch = 0, float roll = 0, float scale = 1)
    {
        place = Place(x, y, z, yaw, pitch, roll, scale);
        return this;
    }

    public static Matrix4x4 Place(float x, float y, float z, float yaw = 0, float pitch = 0, float roll = 0, float scale = 1)
    {
        const float degree = MathF.PI / 180;
        // Vectors are rows here, so roll works first, then pitch, then yaw.
        var turn = yaw == 0 && pitch == 0 && roll == 0 ? Matrix4x4.Identity
            : Matrix4x4.CreateFromYawPitchRoll(yaw * degree, pitch * degree, roll * degree);
        // The scale stands on the left and so works before the turn. The translation is set
        // afterwards and stays unscaled: y 1 with scale 2 takes (1, 0, 0) to (2, 1, 0).
        if (scale != 1) turn = Matrix4x4.CreateScale(scale) * turn;
        turn.Translation = new(x, y, z);
        return turn;
    }

    /// <summary>A turned solid: each ring gives radius, height and the paint from there to the next ring; the last paints the lid.</summary>
    public Shape Lathe(int sides, params ReadOnlySpan<(float Radius, float Y, Paint Paint)> rings) =>
        Turn(sides, rings[0].Radius != rings[^1].Radius || rings[0].Y != rings[^1].Y, rings);

    /// <summary>A turned skin without lids, for what is never seen from below.</summary>
    public Shape Skin(int sides, params ReadOnlySpan<(float Radius, float Y, Paint Paint)> rings) => Turn(sides, false, rings);

    /// <summary>
    /// Rings that go up face outward, rings that go down face the axis, and a step inward at one
    /// height faces up. Hoop relies on this for its inner wall, and as its last ring equals its
    /// first, Lathe asks for no lids.
    /// </summary>
    Shape Turn(int sides, bool lids, ReadOnlySpan<(float Radius, float Y, Paint Paint)> rings)
    {
        for (int i = 0; i < sides; i++)
        {
            // The half step centres side 0 on +z. With four sides it spans -45 to 45 degrees,
            // which gives a block square to the axes whose half width is about .707 of the radius.
            var (sin0, cos0) = MathF.SinCos((i - .5f) * MathF.Tau / sides);
            var (sin1, cos1) = MathF.SinCos((i + .5f) * MathF.Tau / sides);
            for (int j = 0; j + 1 < rings.Length; j++)
            {
                var (r0, y0, paint) = rings[j];
                var (r1, y1, _) = rings[j + 1];
                // With an odd number of sides the last and the first are both even, so two plain
                // sides meet there.
                if (i % 2 == 1 && paint.Stripe != 1) paint = paint.Shade(paint.Stripe);
                // At radius 0 two corners coincide, and Triangle drops the empty half; this is how
                // a cone gets its tip.
                Quad(new(r0 * sin0, y0, r0 * cos0), new(r0 * sin1, y0, r0 * cos1), new(r1 * sin1, y1, r1 * cos1), new(r1 * sin0, y1, r1 * cos0), paint);
            }
            if (!lids) continue;
            var (bottom, low, lowPaint) = rings[0];
            var (top, high, highPaint) = rings[^1];
            Triangle(new(0, low, 0), new(bottom * sin1, low, bottom * cos1), new(bottom * sin0, low, bottom * cos0), lowPaint);
            Triangle(new(0, high, 0), new(top * sin0, high, top * cos0), new(top * sin1, high, top * cos1), highPaint);
        }
        return this;
    }

    /// <summary>A block with cut edges, which catch the light.</summary>
    public Shape Box(float width, float height, float depth, Paint paint, float cut = 0)
    {
        Vector3 half = new(width / 2, height / 2, depth / 2), center = new(0, height / 2, 0);
        // Gives the box corner named by three signs, pulled in by the cut along the two other
        // axes, so that it still lies on the face across the given axis. A box of 2 x 2 x 2 with
        // cut .1 has Corner(1, 1, 1, 0) at (1, 1.9, .9).
        Vector3 Corner(int sx, int sy, int sz, int axis)
        {
            Vector3 p = half * new Vector3(sx, sy, sz), inset = new Vector3(sx, sy, sz) * cut;
            inset[axis] = 0;
            return center + p - inset;
        }
        for (int axis = 0; axis < 3; axis++)
            for (int side = -1; side <= 1; side += 2)
            {
                // The axes for u and v are chosen so that u x v points along the positive axis.
                // The negative side needs the reverse order to face outward.
                Vector3 P(int u, int v) => axis == 0 ? Corner(side, u, v, 0) : axis == 1 ? Corner(v, side, u, 1) : Corner(u, v, side, 2);
                if (side > 0) Quad(P(-1, -1), P(1, -1), P(1, 1), P(-1, 1), paint); else Quad(P(-1, -1), P(-1, 1), P(1, 1), P(1, -1), paint);
            }
        // Without a cut the three points of a corner coincide, and the strips between the faces
        // would be empty.
        if (cut == 0) return this;
        var edge = paint.Shade(1.06f);
        for (int a = -1; a <= 1; a += 2)
            for (int b = -1; b <= 1; b += 2)
            {
                // Three strips in each of four rounds make the twelve edges, then two triangles a
                // round the eight corners. The signs flip the winding from round to round, so
                // Facing picks the order.
                Facing(center, edge, Corner(a, b, -1, 0), Corner(a, b, 1, 0), Corner(a, b, 1, 1), Corner(a, b, -1, 1));
                Facing(center, edge, Corner(a, -1, b, 0), Corner(a, 1, b, 0), Corner(a, 1, b, 2), Corner(a, -1, b, 2));
                Facing(center, edge, Corner(-1, a, b, 1), Corner(1, a, b, 1), Corner(1, a, b, 2), Corner(-1, a, b, 2));
                Facing(center, edge, Corner(a, b, -1, 0), Corner(a, b, -1, 1), Corner(a, b, -1, 2));
                Facing(center, edge, Corner(a, b, 1, 0), Corner(a, b, 1, 1), Corner(a, b, 1, 2));
            }
        return this;
    }

    /// <summary>A faceted ball around its origin; detail 0 has 20 triangles, 1 has 80.</summary>
    public Shape Ball(float radius, Paint paint, int detail = 0, float squash = 1)
    {
        const float t = 1.618034f;
        // The twelve corners and twenty faces of an icosahedron.
        Vector3[] p =
        [
            new(-1, t, 0), new(1, t, 0), new(-1, -t, 0), new(1, -t, 0),
            new(0, -1, t), new(0, 1, t), new(0, -1, -t), new(0, 1, -t),
            new(t, 0, -1), new(t, 0, 1), new(-t, 0, -1), new(-t, 0, 1),
        ];
        ReadOnlySpan<byte> faces =
        [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11,
            1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9,
            4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
        ];
        // Splits a triangle into four until depth reaches 0, which makes 20 * 4^detail faces: 320
        // at detail 2. Midpoints are pushed out to the unit sphere before the next split, which is
        // what makes the ball rounder.
        void Face(Vector3 a, Vector3 b, Vector3 c, int depth)
        {
            if (depth == 0)
            {
                // The squash follows the normalizing, or it would be undone. The ball's centre
                // lies on the origin, unlike a box, which stands on it.
                Vector3 P(Vector3 v) => Vector3.Normalize(v) * radius * new Vector3(1, squash, 1);
                Facing(Vector3.Zero, paint, P(a), P(b), P(c));
                return;
            }
            Vector3 ab = Vector3.Normalize(a + b), bc = Vector3.Normalize(b + c), ca = Vector3.Normalize(c + a);
            Face(Vector3.Normalize(a), ab, ca, depth - 1); Face(ab, Vector3.Normalize(b), bc, depth - 1);
            Face(ca, bc, Vector3.Normalize(c), depth - 1); Face(ab, bc, ca, depth - 1);
        }
        for (int i = 0; i < faces.Length; i += 3) Face(p[faces[i]], p[faces[i + 1]], p[faces[i + 2]], detail);
        return this;
    }

    /// <summary>A flat piece standing upright: an outline in x and y, counted against the clock, that its middle can see whole.</summary>
    public Shape Plate(float thickness, Paint paint, params ReadOnlySpan<(float X, float Y)> outline)
    {
        // The average of the corners, from which both faces are cut into fans. An edge it cannot
        // see would give a triangle that overlaps others.
        Vector2 middle = default;
        foreach (var (x, y) in outline) middle += new Vector2(x, y) / outline.Length;
        float z = thickness / 2;
        for (int i = 0; i < outline.Length; i++)
        {
            var (x0, y0) = outline[i];
            var (x1, y1) = outline[(i + 1) % outline.Length];
            // The order is reversed at -z, so that this face looks the opposite way from the one
            // at +z.
            Triangle(new(middle, -z), new(x1, y1, -z), new(x0, y0, -z), paint);
            Triangle(new(middle, z), new(x0, y0, z), new(x1, y1, z), paint);
            Quad(new(x0, y0, -z), new(x1, y1, -z), new(x1, y1, z), new(x0, y0, z), paint);
        }
        return this;
    }

    /// <summary>A flat ring that lies on its origin.</summary>
    public Shape Hoop(int sides, float radius, float width, float height, Paint paint) =>
        Lathe(sides, (radius, 0, paint), (radius, height, paint), (radius - width, height, paint), (radius - width, 0, paint), (radius, 0, paint));

    /// <summary>A bent bar through points, for horns, handles and springs.</summary>
    public Shape Tube(int sides, float radius, float end, Paint paint, params ReadOnlySpan<Vector3> points)
    {
        Span<Vector3> last = stackalloc Vector3[sides], ring = stackalloc Vector3[sides];
        var x = Vector3.Zero;
        for (int i = 0; i < points.Length; i++)
        {
            // The direction runs from the point before to the point after; at the ends the point
            // itself stands in for the missing neighbour. At least two points are needed, and
            // those compared must differ, as a zero length has no direction.
            var along = Vector3.Normalize(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
            // The start must not be parallel to the bar, or nothing would be left of it once its
            // part along the bar is taken off.
            if (i == 0) x = MathF.Abs(along.Y) > .9f ? Vector3.UnitX : Vector3.UnitY;
            x = Vector3.Normalize(x - along * Vector3.Dot(x, along)); // Carried along, so that the bar does not twist.
            var z = Vector3.Cross(x, along);
            // Goes evenly by the number of the point, not by length: from .2 to .1 over three
            // points the middle one gets .15.
            float size = float.Lerp(radius, end, i / (points.Length - 1f));
            for (int k = 0; k < sides; k++)
            {
                var (sin, cos) = MathF.SinCos(k * MathF.Tau / sides);
                ring[k] = points[i] + (x * sin + z * cos) * size;
            }
            for (int k = 0; k < sides; k++)
            {
                int next = (k + 1) % sides;
                if (i > 0) Facing((points[i] + points[i - 1]) / 2, paint, last[k], last[next], ring[next], ring[k]);
                // The caps are turned away from the neighbouring point, which lies inside the bar.
                if (i == 0) Facing(points[1], paint, points[0], ring[k], ring[next]);
                if (i == points.Length - 1) Facing(points[i - 1], paint, points[i], ring[k], ring[next]);
            }
            ring.CopyTo(last);
        }
        return this;
    }

    /// <summary>A round bar from one point to another.</summary>
    public Shape Rod(Vector3 from, Vector3 to, float radius, Paint paint, float end = -1, int sides = 5)
    {
        var before = place;
        var along = Vector3.Normalize(to - from);
        var x = Vector3.Normalize(Vector3.Cross(along, MathF.Abs(along.Y) > .9f ? Vector3.UnitX : Vector3.UnitY));
        var z = Vector3.Cross(x, along);
        // The rows send the lathe's y axis along the bar and its origin to the start, then the
        // shape's own place applies. The three axes keep their handedness, so the faces still look
        // outward. The two ends must differ for the bar to have a direction.
        place = new Matrix4x4(x.X, x.Y, x.Z, 0, along.X, along.Y, along.Z, 0, z.X, z.Y, z.Z, 0, from.X, from.Y, from.Z, 1) * place;
        Lathe(sides, (radius, 0, paint), (end < 0 ? radius : end, (to - from).Length(), paint));
        place = before;
        return this;
    }

    /// <summary>
    /// The corners go round in order, and the cut runs from a to c. Each half gets its own normal,
    /// so a bent quad shows a crease there.
    /// </summary>
    public Shape Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Paint paint)
    {
        Triangle(a, b, c, paint);
        Triangle(a, c, d, paint);
        return this;
    }

    /// <summary>A triangle seen from the side to which (b - a) x (c - a) points.</summary>
    public Shape Triangle(Vector3 a, Vector3 b, Vector3 c, Paint paint) => Triangle(a, b, c, paint, paint, paint);

    public Shape Triangle(Vector3 a, Vector3 b, Vector3 c, Paint paintA, Paint paintB, Paint paintC)
    {
        (a, b, c) = (Vector3.Transform(a, place), Vector3.Transform(b, place), Vector3.Transform(c, place));
        // Taken after placing, so the normal already includes the turn.
        var normal = Vector3.Cross(b - a, c - a);
        // Drops triangles with an area below about 5e-7, whose normal would be useless. Lathes
        // with a tip count on it.
        if (normal.LengthSquared() < 1e-12f) return this;
        normal = Vector3.Normalize(normal);
        // In a left-handed world this order runs against the clock on the screen, which is the front for OpenGL.
        body.Add(Corner(a, normal, paintA)); body.Add(Corner(c, normal, paintC)); body.Add(Corner(b, normal, paintB));
        return this;
    }

    /// <summary>Adds another shape's triangles where this one stands now.</summary>
    public Shape Add(Shape other) => Add(other, place);

    /// <summary>Adds another shape's triangles, placed by a transform.</summary>
    public Shape Add(Shape other, Matrix4x4 at, float shade = 1)
    {
        // The other shape's own place is already in its positions, so only the given transform is
        // applied. Normals are brought back to length 1, because a scale would stretch them.
        foreach (var v in CollectionsMarshal.AsSpan(other.body))
            body.Add(v with
            {
                Position = Vector3.Transform(v.Position, at),
                Normal = Vector3.Normalize(Vector3.TransformNormal(v.Normal, at)),
                Color = Darken(v.Color, new(shade)),
            });
        return this;
    }

    /// <summary>Lets the foot sink into a soft violet shade, as if less sky reached it.</summary>
    public Shape Settle(float height = .35f, float depth = 1)
    {
        foreach (ref var v in CollectionsMarshal.AsSpan(body))
        {
            // At the ground part equals depth, at the given height and above it is 0. Halfway up
            // with depth 1 the factor is (.85, .79, .87). A second call darkens again.
            float part = (1 - Math.Clamp(v.Position.Y / height, 0, 1)) * depth;
            v.Color = Darken(v.Color, Vector3.Lerp(Vector3.One, new(.70f, .58f, .74f), part));
        }
        return this;
    }

    /// <summary>Makes a mesh of what was put together. An outlined mesh carries its own hull, drawn by the same call.</summary>
    public Mesh Mesh(bool outline = true)
    {
        var vertices = new List<Vertex>();
        var indices = new List<ushort>();
        var known = new Dictionary<Vertex, int>();
        void Add(Vertex v)
        {
            // One lookup finds or makes the entry, and the number is written through the
            // reference. Corners merge only when the whole vertex is equal, so the six of a flat
            // quad become four while neighbouring faces keep their own normals.
            ref int index = ref CollectionsMarshal.GetValueRefOrAddDefault(known, v, out bool exists);
            if (!exists)
            {
                index = vertices.Count;
                vertices.Add(v);
            }
            if (index > ushort.MaxValue) throw new InvalidOperationException("A mesh can have 65536 corners at most");
            indices.Add((ushort)index);
        }
        foreach (var v in body) Add(v);
        // Counts the indices of the body. The hull has to follow them, since the renderer picks
        // body or hull by a range of indices.
        int solid = indices.Count;
        if (outline)
            foreach (var v in Hull.Of(body)) Add(v);
        return new([.. vertices], [.. indices], solid);
    }

    /// <summary>
    /// Compares the normal of the first three points with the way from the centre to their middle,
    /// and reverses the order if they disagree. Takes three or four points, in order round the face
    /// and in the same unplaced coordinates as the centre.
    /// </summary>
    void Facing(Vector3 center, Paint paint, params ReadOnlySpan<Vector3> p)
    {
        bool outward = Vector3.Dot(Vector3.Cross(p[1] - p[0], p[2] - p[0]), p[0] + p[1] + p[2] - 3 * center) > 0;
        if (p.Length == 3) { if (outward) Triangle(p[0], p[1], p[2], paint); else Triangle(p[0], p[2], p[1], paint); }
        else if (outward) Quad(p[0], p[1], p[2], p[3], paint);
        else Quad(p[0], p[3], p[2], p[1], paint);
    }

    /// <summary>
    /// The rim stays zero, by which the shader tells the body from the hull. Packing holds the
    /// traits between 0 and 1, and their order is the one the shader reads.
    /// </summary>
    static Vertex Corner(Vector3 position, Vector3 normal, Paint p) =>
        new(position, normal, default, Pack(p.Color), Pack(new(p.Side, p.Glow, p.Sway, p.Ground)));

    internal static Vector4 Unpack(uint color) => new Vector4(color & 255, color >> 8 & 255, color >> 16 & 255, color >> 24) / 255;

    /// <summary>
    /// Red goes into the lowest byte, unlike the numbers a Paint is made from, which have blue
    /// there. The added half makes the cast round to the nearest step: .5 becomes 127.5, then 128.
    /// </summary>
    internal static uint Pack(Vector4 v)
    {
        v = Vector4.Clamp(v, Vector4.Zero, Vector4.One) * 255 + new Vector4(.5f);
        return (uint)v.X | (uint)v.Y << 8 | (uint)v.Z << 16 | (uint)v.W << 24;
    }

    /// <summary>
    /// Works on packed bytes, cuts fractions off and leaves alpha alone: 255 times .58 gives 147.
    /// Factors above 1 brighten up to 255.
    /// </summary>
    static uint Darken(uint color, Vector3 factor)
    {
        uint red = (uint)Math.Min((color & 255) * factor.X, 255);
        uint green = (uint)Math.Min((color >> 8 & 255) * factor.Y, 255);
        uint blue = (uint)Math.Min((color >> 16 & 255) * factor.Z, 255);
        return red | green << 8 | blue << 16 | color & 0xFF000000;
    }
}
