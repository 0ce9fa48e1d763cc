/*
 * Measures one frame of a crowded field: the units move, the app makes its step and the meshes for
 * the camera are collected. Take sets up the scene and its camera, lets Fill place the ground,
 * towers, lines and units, and then times the frame. Fill keeps the units in a list, which the
 * timed frame walks through.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Art.Effects;
using Halden.Art.Field;

namespace Bench.Client;

/// <summary>A frame of the fullest field: 100 towers with their lines, 200 units on their way. All but the calls that draw. Peer: our limit.</summary>
sealed class FieldFrame : IMeasure
{
    const int width = 11, depth = 17;
    readonly Random random = new(7);
    readonly List<FigureView> units = [];

    public string Name => "field.full.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        var files = Directory.CreateTempSubdirectory("bench");
        var time = new FrameTime();
        using var app = new App(new Loop(time), new Clipboard(), new PlayerFolder(files.FullName), _ => { });
        app.Screen.Resize(540, 960);
        var scene = app.Scenes.Replace("field");
        var camera = new Camera { Size = 10 };
        scene.Add(camera.Object);
        camera.Object.Pose.LocalPosition = new(width / 2f, 12, -2);
        camera.Object.Pose.LookAt(new(width / 2f, 0, depth / 2f));
        Fill(scene);
        var list = new MeshList();

        double figure = watch.Time(() =>
        {
            // One tick of FrameTime is a thirtieth of a second, so the attack below is triggered
            // once in a second of that time, for all units in the same frame.
            time.Now++;
            foreach (var unit in units)
            {
                var place = unit.Object.Pose.LocalPosition;
                // The remainder brings a unit that leaves the far edge back to the near one: from
                // 16.99 it goes to 17.01 and so to 0.01.
                unit.Object.Pose.LocalPosition = place with { Z = (place.Z + .02f) % depth };
                if (time.Now % 30 == 0) unit.Animator.SetTrigger("Attack");
            }
            app.Frame();
            app.World.Collect(camera, list);
        }) / 1e6;
        files.Delete(recursive: true);
        return (figure, 1.5);
    }

    void Fill(SceneObject scene)
    {
        // The path is asked for first, so at x = 2 it crosses the water of row 8.
        scene.Add(new Landscape(new Terrain(width, depth, (x, z) => x == 2 ? Cover.Path : z == 8 ? Cover.Water : Cover.Grass)).Object);
        var figures = Figures.Ids.Select(Figures.Get).ToArray();
        Figure[] towers = [.. figures.OfType<TowerFigure>()], walkers = [.. figures.OfType<UnitFigure>()];
        var last = new Vector3(width / 2f, Heights.EnergyLine, 1);
        for (int i = 0; i < 100; i++)
        {
            var place = Stand(scene, towers[i % towers.Length]).Object.Pose.LocalPosition with { Y = Heights.EnergyLine };
            var line = Marks.EnergyLine(Palette.Player);
            // A line starts at the place before and goes just 2 units towards this tower, however
            // far away that is.
            line.Points.AddRange([last, last + Vector3.Normalize(place - last) * 2]);
            scene.Add(line.Object);
            last = place;
        }
        for (int i = 0; i < 200; i++)
        {
            units.Add(Stand(scene, walkers[i % walkers.Length]));
            // The index finds the unit just added because the list is empty before Fill.
            units[i].Animator.SetTrigger("Walk");
        }
    }

    FigureView Stand(SceneObject scene, Figure figure)
    {
        var model = new FigureView(figure);
        model.Object.Pose.LocalPosition = new(random.NextSingle() * width, Heights.Walking, random.NextSingle() * depth);
        scene.Add(model.Object);
        return model;
    }
}
