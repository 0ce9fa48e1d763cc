/*
 * Lays figures and effects out on a grid with a fixed number of columns, under a tilted camera
 * that is fitted to the width of the grid. The constructor replaces the scene and places the
 * camera; after that, each Show claims the next cell from a running counter and Place turns the
 * cell number into a position and a label.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Models;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Combat;

/// <summary>Figures and effects in rows on a plain lawn, seen as in a battle.</summary>
sealed class ModelSheet
{
    const float pitch = 52;
    static readonly Mesh lawn = new Shape().Quad(new(-99, 0, -99), new(-99, 0, 99), new(99, 0, 99), new(99, 0, -99), Palette.GrassOdd).Mesh(false);

    readonly Scenes scenes;
    readonly Screen screen;
    readonly Camera camera;
    readonly int columns;
    readonly float wide, high;
    int next;

    public ModelSheet(Scenes scenes, Screen screen, int columns, float wide, float high)
    {
        (this.scenes, this.screen, this.columns, this.wide, this.high) = (scenes, screen, columns, wide, high);
        scenes.Replace("sheet").Add(new Solid(lawn) { Look = Appearance.Plain with { Matter = Matter.Ground } }.Object);
        float width = columns * wide, height = width * screen.Pixels.Y / screen.Pixels.X;
        camera = new() { Size = height / 2 };
        camera.Object.Pose.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, float.DegreesToRadians(pitch), 0);
        // The camera aims at the ground point that brings x = 0 to the left edge and z = 0 to the
        // top. Dividing by Depth, about .79, makes up for the tilt, which shortens distances along
        // z.
        camera.Object.Pose.LocalPosition = new(width / 2, 0, -height / 2 / Depth);
        scenes.Active!.Add(camera.Object);
    }

    static float Depth => MathF.Sin(float.DegreesToRadians(pitch));

    public void Show(string id, Motion motion, Vector3 side, string label = "", float turn = 0, Appearance? look = null)
    {
        var figure = Figures.Get(id);
        float height = figure is UnitFigure ? figure.ShownHeight > 0 || id == "balloon" ? .5f : Heights.Walking : 0;
        Place(new Still(figure, motion, turn) { Look = (look ?? Appearance.Plain) with { Side = side } }, height, label, next++);
    }

    /// <summary>After a while, so that it has a certain age in the picture.</summary>
    public async Task Show(string effect, double after, string label)
    {
        // The cell is claimed before the wait, so cells follow the order of the calls and not the
        // order in which the waits end.
        var (visual, place) = (Template.Make<Visual>(effect)!, next++);
        await Wait.Seconds(after, Timing.Scaled);
        Place(visual, .1f, label, place);
    }

    /// <summary>
    /// Rounds up to a multiple of columns: with 4 columns, 5 becomes 8, while 8 stays 8 and leaves
    /// no empty row.
    /// </summary>
    public void BeginRow() => next = (next + columns - 1) / columns * columns;

    void Place(Visual visual, float height, string label, int place)
    {
        var at = new Vector3((place % columns + .5f) * wide, height, -(place / columns + .72f) * high / Depth);
        visual.Object.Pose.LocalPosition = at;
        scenes.Active!.Add(visual.Object);
        if (label == "") return;
        // The label is pinned to the middle of the screen, so its place is an offset from there,
        // divided by the interface scale.
        var below = (camera.ToPixels(at with { Y = 0 } - new Vector3(0, 0, .78f)) - screen.Pixels / 2) / screen.Scale;
        screen.With(Small(label, Colors.Cream, 22).Pin(.5f, .5f, below.X, below.Y));
    }
}
