using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Combat;

/// <summary>Figures and effects in rows on a plain lawn, seen as in a battle. The rows are as long as fills the picture best.</summary>
sealed class FigureSheet
{
    const float pitch = 52, margin = .6f;
    static readonly Mesh lawn = new Shape().Quad(new(-99, 0, -99), new(-99, 0, 99), new(99, 0, 99), new(99, 0, -99), Palette.GrassOdd).Mesh(false);
    static readonly float depth = MathF.Sin(float.DegreesToRadians(pitch));

    readonly Scenes scenes;
    readonly Screen screen;
    readonly Camera camera;
    readonly int columns;
    readonly Vector2 cell;
    int next;

    /// <param name="cell">The room for one thing, in world units across and up the picture.</param>
    /// <param name="run">So many things stay side by side: the moments of a motion.</param>
    /// <param name="groups">How many runs each group has. A group begins with a row of its own.</param>
    public FigureSheet(Scenes scenes, Screen screen, Vector2 cell, int run, params int[] groups)
    {
        this.scenes = scenes;
        this.screen = screen;
        this.cell = cell;
        float shape = screen.Pixels.Y / screen.Pixels.X;
        Vector2 Size(int runs) => cell * new Vector2(runs * run, groups.Sum(group => (group + runs - 1) / runs)) + new Vector2(2 * margin);
        float Height(int runs) => Math.Max(Size(runs).Y, Size(runs).X * shape);
        int best = Enumerable.Range(1, groups.Max()).MinBy(Height);
        columns = best * run;

        scenes.Replace("sheet").Add(new Solid(lawn) { Look = Appearance.Plain with { Matter = Matter.Ground } }.Object);
        camera = new() { Size = Height(best) / 2 };
        camera.Object.Pose.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, float.DegreesToRadians(pitch), 0);
        camera.Object.Pose.LocalPosition = new(Size(best).X / 2 - margin, 0, -(Size(best).Y / 2 - margin) / depth);
        scenes.Active!.Add(camera.Object);
    }

    public void Show(string id, Motion motion, Vector3 side, string label = "", float turn = 0, Appearance? look = null)
    {
        var figure = Figures.Get(id);
        float height = figure is UnitFigure ? figure.ShownHeight > 0 || id == "balloon" ? .5f : Heights.Walking : 0;
        Place(new Still(figure, motion, turn) { Look = (look ?? Appearance.Plain) with { Side = side } }, height, label, next++);
    }

    /// <summary>After a while, so that it has a certain age in the picture.</summary>
    public async Task Show(string effect, double after, string label, float scale = 1)
    {
        var visual = Template.Make<Visual>(effect)!;
        int place = next++;
        visual.Object.Pose.LocalScale = new(scale);
        await Wait.Seconds(after, Timing.Scaled);
        Place(visual, .1f, label, place);
    }

    public void BeginRow() => next = (next + columns - 1) / columns * columns;

    void Place(Visual visual, float height, string label, int place)
    {
        // It stands below the middle of its room, since it is seen from above, and its name below it.
        const float foot = .66f, name = .92f;
        float left = (place % columns + .5f) * cell.X;
        int row = place / columns;
        visual.Object.Pose.LocalPosition = new(left, height, -(row + foot) * cell.Y / depth);
        scenes.Active!.Add(visual.Object);
        if (label == "") return;
        var below = (camera.ToPixels(new(left, 0, -(row + name) * cell.Y / depth)) - screen.Pixels / 2) / screen.Scale;
        screen.With(Small(label, Colors.Cream, 22).Pin(.5f, .5f, below.X, below.Y));
    }
}
