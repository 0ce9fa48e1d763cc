using System.Collections.Concurrent;
using System.Numerics;
using Engine;
using Halden.Art;

namespace Halden.Cards.CardPopup;

/// <summary>How a figure stands on the preview's tile: as large as it can be without leaving the picture at any angle.</summary>
/// <param name="Foot">The point of the figure that stands on the middle of the tile.</param>
public sealed record FigureFit(Vector3 Foot, float Scale)
{
    /// <summary>The room above the tile, from its middle.</summary>
    const float widest = 1.25f, highest = 2.1f;

    /// <summary>Scales. A squat tower that filled all the room would hide its tile.</summary>
    const float largestTower = 2.3f, largestUnit = 4;

    static readonly ConcurrentDictionary<Figure, FigureFit> known = [];

    /// <summary>From any thread.</summary>
    public static FigureFit Of(Figure figure) => known.GetOrAdd(figure, Measure);

    static FigureFit Measure(Figure figure)
    {
        var meshes = new MeshList();
        figure.Pose(new(meshes, Matrix4x4.Identity, Appearance.Plain), new(Time: 0));
        Vector3[] corners = [.. meshes.Corners()];

        // A unit with a long tail turns about its middle, a tower about its base.
        bool isUnit = figure is UnitFigure;
        float middle = isUnit ? (corners.Min(corner => corner.Z) + corners.Max(corner => corner.Z)) / 2 : 0;
        var foot = new Vector3(0, -figure.ShownHeight, middle);
        return new(foot, Math.Min(isUnit ? largestUnit : largestTower, corners.Min(corner => LargestScale(corner - foot))));
    }

    /// <summary>The tile leans towards the camera, so a corner of the figure also rises when it is turned to the back.</summary>
    static float LargestScale(Vector3 corner)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(PreviewTile.Tilt));
        float radius = new Vector2(corner.X, corner.Z).Length(), height = corner.Y * cos + radius * sin;
        return 1 / Math.Max(radius / widest, height / highest);
    }
}
