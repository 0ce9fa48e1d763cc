using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Combat.Maps;
using Quillfen.Stratum.Logging;

namespace Halden.Tools.MapGenerator;

// The map from above, in plain shapes. Their names say what they stand for.
public sealed partial class RandomMapView
{
    /// <summary>The height of a mark: at 0 its faces would have no direction.</summary>
    const float flat = .01f;

    /// <summary>By turf value, from 1.</summary>
    public static readonly IReadOnlyList<Paint> materials =
    [
        Palette.Water, Palette.Grass, Palette.Sand, Palette.RockDark, Palette.Stone,
        Palette.Meadow, Palette.SandDark, Palette.PineDark, Palette.Pine
    ];

    /// <summary>Nexus, mana point, fort, gates and towers, then the mark of a forbidden cell.</summary>
    public static readonly IReadOnlyList<Paint> materialsForTowers =
        [new(new Vector4(Palette.Player, 1)), Palette.Mana, new(new Vector4(Palette.Enemy, 1)), Palette.Spell, Palette.Ink];

    public static readonly Paint energyLineMaterial = Palette.Cream;

    // They show the colour of their look, without light or shade.
    readonly Mesh cube = new Shape().At(y: -.5f).Box(1, 1, 1, Palette.TeamGlow).Mesh(outline: false);
    readonly Mesh sphere = new Shape().Ball(.5f, Palette.TeamGlow, detail: 1).Mesh(outline: false);
    readonly Camera camera = new() { HasOutlines = false, Background = Palette.Ink.Color };

    SceneObject? mapParent;
    Vector2 mapSize = Vector2.One;

    public void PaintMap()
    {
        var map = Generator.MapData ?? throw new InvalidOperationException("Map not found");
        mapParent?.Destroy();
        mapParent = AddObject("MapParent", Vector3.Zero, Object);
        mapSize = new(map.Size.X, map.Size.Y);
        for (int index = 0; index < map.Turf.Length; index++) PaintCell(map, index, mapParent);
        PaintEnergyLinePreview(map.Camps!, map.Size.X, mapParent);
        FitCamera();
    }

    /// <summary>A line from each tower of a camp to its fort.</summary>
    public void PaintEnergyLinePreview(List<int[]> camps, int sizeX, SceneObject mapParent)
    {
        Vector3 PlaceOf(int index) => new(index % sizeX, 1, index / sizeX);

        var root = AddObject("energyLineRoot", Vector3.Zero, mapParent);
        root.Index = 0;
        foreach (int[] camp in camps)
        {
            var fort = AddObject($"fort_{camp[0]}", PlaceOf(camp[0]), root);
            foreach (int cell in camp.Skip(1)) SetEnergyLine(AddObject($"tower_{camp[0]}", PlaceOf(cell), fort), fort);
        }
    }

    /// <summary>Links each waiting tower in turn to the nearest finished one, and counts it as finished from then on.</summary>
    public void PaintEnergyLinePreview(List<SceneObject> finished, List<SceneObject> waiting)
    {
        foreach (var tower in waiting)
        {
            if (finished.MinBy(other => Vector3.Distance(other.Pose.Position, tower.Pose.Position)) is { } nearest) SetEnergyLine(tower, nearest);
            finished.Add(tower);
        }
    }

    public void SetEnergyLine(SceneObject child, SceneObject parent)
    {
        // A line's band has the height of its mesh, and must stay below the marks at its ends.
        var below = new Vector3(0, .6f, 0);
        var line = child.Get<Line>() ?? child.Add(new Line(cube));
        line.Look = LookOf(energyLineMaterial);
        line.Width = .2f;
        line.Points.Clear();
        line.Points.AddRange(child.Pose.Position - below, parent.Pose.Position - below);
    }

    void PaintCell(MapData map, int index, SceneObject root)
    {
        int x = index % map.Size.X, y = index / map.Size.X;
        int turf = map.Turf[index], entity = map.Entities[index];
        string name = $"({x},{y} - [{index}])";
        bool hasMaterial = turf >= 1 && turf <= materials.Count;
        if (!hasMaterial) EngineConsole.LogError($"Can't found index {turf}");
        AddShape(name, cube, hasMaterial ? materials[turf - 1] : Palette.White, new(x, 0, y), Vector3.One);
        if (Generator.ForbiddenCells[x, y] == 1) AddShape(name, cube, materialsForTowers[4], new(x, 2, y), new(.25f, flat, .25f));
        if (entity == 0) return;

        int kind = Math.Min(entity, TowerGenerator.gateValue);
        var mesh = kind == TowerGenerator.fortValue ? cube : sphere;
        string id = map.EntityIds[entity - 1].Id.Value!;
        AddShape($"Tower: {entity} {id} {name}", mesh, materialsForTowers[kind - 1], new(x, 1, y), new(.75f, flat, .75f));

        void AddShape(string name, Mesh mesh, Paint material, Vector3 place, Vector3 scale)
        {
            var shape = AddObject(name, place, root);
            shape.Pose.LocalScale = scale;
            shape.Add(new Solid(mesh) { Look = LookOf(material) });
        }
    }

    /// <summary>As ground, so that it throws no shadow.</summary>
    static Appearance LookOf(Paint material) => new(material.Color.AsVector3(), Matter: Matter.Ground);

    static SceneObject AddObject(string name, Vector3 place, SceneObject parent)
    {
        var added = new SceneObject(name);
        parent.Add(added);
        added.Pose.Position = place;
        return added;
    }

    void CreateCamera()
    {
        Object.Add(camera.Object);
        camera.Object.Pose.Rotation = Pose.Facing(-Vector3.UnitY, up: Vector3.UnitZ);
    }

    /// <summary>The whole map stands in the free middle of the stage, however large the window is.</summary>
    void FitCamera()
    {
        var cellSizes = MapToolPanel.PreviewSize / mapSize * screen.Scale;
        camera.Size = screen.Pixels.Y / 2 / Math.Min(cellSizes.X, cellSizes.Y);
        camera.Object.Pose.Position = new((mapSize.X - 1) / 2, 10, (mapSize.Y - 1) / 2);
    }

    void ITickable.Tick() => FitCamera();
}
