using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Registry;

/// <summary>
/// Who and what lies where on the physics grid. Bodies are measured by their cell nearest to the centre, distances are
/// compared squared, bounds count as inside.
/// </summary>
public sealed partial class MathUtils
{
    public static float GetThreshold(float radius) => radius * radius;

    public static bool InCircle(PhysicsCell center, PhysicsCell point, float radius) => center.DistanceSquared(point) <= GetThreshold(radius);

    public static bool InCircle(PhysicsCell center, Vector2 point, float radius) =>
        InCircleByThreshold(center, point, GetThreshold(radius));

    public static bool InCircleByThreshold(PhysicsCell center, Vector2 point, float threshold) =>
        InCircleByThreshold(center, point.X, point.Y, threshold);

    public static bool InCircleByThreshold(PhysicsCell center, float x, float y, float threshold) =>
        (center.X - x) * (center.X - x) + (center.Y - y) * (center.Y - y) <= threshold;

    public static bool Contains(float x, float y, float xMin, float yMin, float xMax, float yMax) =>
        xMin <= x && x <= xMax && yMin <= y && y <= yMax;

    /// <summary>The square around a circle.</summary>
    public static (int XMin, int YMin, int XMax, int YMax) GetMinMax(PhysicsCell center, float radius) =>
        (center.X - (int)radius, center.Y - (int)radius, center.X + (int)radius, center.Y + (int)radius);

    /// <summary>Whether an attacker on one cell reaches a body.</summary>
    public static bool InReach(PhysicsCell from, IBody body, float reach) =>
        InCircle(from, GetNearest(from, body.PhysicPosition, body.PhysicsRadius), reach);

    /// <summary>Row by row, from the lowest cell.</summary>
    public static IEnumerable<PhysicsCell> OverlapCells(PhysicsCell center, float radius, float blindRadius)
    {
        float blind = GetThreshold(blindRadius);
        return OverlapCells(center, radius).Where(cell => cell.DistanceSquared(center) > blind);
    }

    public static IEnumerable<PhysicsCell> OverlapCells(PhysicsCell center, float radius)
    {
        int rows = (int)radius;
        if (radius < 0) yield break;
        for (int y = -rows; y <= rows; y++)
            for (int half = HalfWidth(radius, y), x = -half; x <= half; x++)
                yield return new(center.X + x, center.Y + y);
    }

    /// <summary>The cell of a circle that is nearest to a point; of equal ones the first in row order.</summary>
    public static PhysicsCell GetNearest(PhysicsCell from, PhysicsCell center, float radius)
    {
        if (radius < 0) return center;
        var nearest = center;
        int best = int.MaxValue;
        int rows = (int)radius, away = from.Y - center.Y;
        // Rows on the other side of the centre or beyond the point are farther.
        for (int y = Math.Max(-rows, Math.Min(away, 0)), last = Math.Min(rows, Math.Max(away, 0)); y <= last; y++)
        {
            int half = HalfWidth(radius, y);
            var cell = new PhysicsCell(Math.Clamp(from.X, center.X - half, center.X + half), center.Y + y);
            int distance = from.DistanceSquared(cell);
            if (distance < best)
            {
                nearest = cell;
                best = distance;
            }
        }
        return nearest;
    }

    public static PhysicsCell GetFarther(PhysicsCell from, PhysicsCell center, float radius)
    {
        var farthest = center;
        int best = 0;
        foreach (var cell in OverlapCells(center, radius))
        {
            int distance = from.DistanceSquared(cell);
            if (distance > best)
            {
                farthest = cell;
                best = distance;
            }
        }
        return farthest;
    }

    /// <summary>The cells that a line crosses, each a side neighbour of the one before.</summary>
    public static IEnumerable<PhysicsCell> RaycastCells(int x0, int y0, int x1, int y1)
    {
        int dx = Math.Abs(x1 - x0), dy = Math.Abs(y1 - y0);
        int error = dx - dy;
        for (int left = 1 + dx + dy; left > 0; left--)
        {
            yield return new(x0, y0);
            if (error > 0)
            {
                x0 += x1 > x0 ? 1 : -1;
                error -= 2 * dy;
            }
            else
            {
                y0 += y1 > y0 ? 1 : -1;
                error += 2 * dx;
            }
        }
    }

    public static IEnumerable<T> Overlap<T>(
        IEnumerable<T> bodies, PhysicsCell center, float radius, T? except = null, Predicate<T>? predicate = null)
        where T : class, IBody =>
        radius < 0 ? [] : bodies.Where(body => InReach(center, body, radius) && body != except && predicate?.Invoke(body) != false);

    /// <param name="size">Half the sides of the rectangle.</param>
    public static IEnumerable<T> OverlapRect<T>(
        IEnumerable<T> bodies, PhysicsCell center, Vector2 size, T? except = null, Predicate<T>? predicate = null)
        where T : class, IBody
    {
        if (size.X < 0 || size.Y < 0) return [];
        return bodies.Where(body =>
        {
            var cell = GetNearest(center, body.PhysicPosition, body.PhysicsRadius);
            return Math.Abs(cell.X - center.X) <= size.X && Math.Abs(cell.Y - center.Y) <= size.Y && body != except && predicate?.Invoke(body) != false;
        });
    }

    /// <summary>The bodies in a beam that starts at the centre and goes through the point.</summary>
    /// <param name="radius">Half the width and half the length.</param>
    public static IEnumerable<T> BoxOverlap<T>(
        IEnumerable<T> bodies, PhysicsCell center, PhysicsCell point, Vector2 radius, T? except = null)
        where T : class, IBody
    {
        var beam = new Beam(center, point, radius);
        return bodies.Where(body => body != except && beam.Contains(body.PhysicPosition));
    }

    public static List<PhysicsCell> BoxOverlapCells(PhysicsCell center, PhysicsCell point, PhysicsCell radius)
    {
        var beam = new Beam(center, point, new(radius.X, radius.Y));
        int half = (2 * radius.X + 1) / 2;
        var cells = new List<PhysicsCell>();
        for (int x = Math.Min(center.X, beam.End.X) - half; x <= Math.Max(center.X, beam.End.X) + half; x++)
            for (int y = Math.Min(center.Y, beam.End.Y) - half; y <= Math.Max(center.Y, beam.End.Y) + half; y++)
                if (beam.Contains(new(x, y)))
                    cells.Add(new(x, y));
        return cells;
    }

    /// <summary>How far a circle reaches to either side in the row that lies y above its centre.</summary>
    static int HalfWidth(float radius, int y)
    {
        float threshold = GetThreshold(radius);
        int half = (int)MathF.Sqrt(threshold - y * y);
        while (half * half + y * y > threshold) half--;
        return half;
    }

    readonly struct Beam
    {
        readonly PhysicsCell center;
        readonly float length, width;

        public PhysicsCell End { get; }

        public Beam(PhysicsCell center, PhysicsCell point, Vector2 radius)
        {
            End = center;
            this.center = center;
            if (point == center) return;
            width = 2 * radius.X + 1;
            length = 2 * radius.Y + 1;
            var direction = Vector2.Normalize(new(point.X - center.X, point.Y - center.Y)) * length;
            End = new((int)(direction.X + center.X + 0.5f), (int)(direction.Y + center.Y + 0.5f));
        }

        public bool Contains(PhysicsCell cell)
        {
            if (length == 0) return cell == center;
            float fromCenter = center.DistanceSquared(cell), fromEnd = End.DistanceSquared(cell), square = length * length;
            return fromCenter <= square && fromEnd <= square
                && fromCenter + fromEnd - (square + (fromCenter - fromEnd) * (fromCenter - fromEnd) / square) / 2 <= width * width;
        }
    }
}
