/*
 * Drives the random map view without a window, first by a key press and then by its export button,
 * and reads the exported JSON back from a temporary folder. That folder is the player's storage
 * and is deleted with the test object. Seed and preview are local functions, so each use reads the
 * scene as it is then.
 */
using Engine;
using Halden.Tools.MapGenerator;
using Newtonsoft.Json.Linq;

namespace Tests;

public sealed class MapToolTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("maps");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void G_makes_a_map_that_is_shown_and_exported_under_its_count_and_seed()
    {
        using var game = new HeadlessGame(player: new(folder.FullName));
        var tool = RandomMapView.For("survival_1");
        tool.mapName = "lawn_{count}_{seed}";
        var scene = game.App.Scenes.Replace("tool");
        scene.Add(tool);
        game.Run(.5);
        string Seed() => game.See("seedLabel").Get<Text>()!.Value["Seed ".Length..];
        SceneObject Preview() => Assert.Single(scene.Children, child => child.Name == "MapParent");

        string stored = Seed();
        Assert.Equal(3, Preview().Find("energyLineRoot")!.Children.Count);
        game.App.Keyboard.Type("g");
        game.Run(.1);
        Assert.NotEqual(stored, Seed());
        Assert.Single(Preview().Children, shape => shape.Name.StartsWith("Tower: 1 nexus"));

        game.Click("exportAllButton");
        // The count comes out as 0 and the seed is the one on display. The same name serves as
        // file stem and as root key inside the JSON.
        string name = $"lawn_0_{Seed()}";
        JToken Saved(string ending) => JObject.Parse(File.ReadAllText(Path.Combine(folder.FullName, "JSON/maps/survival", name + ending)))[name]!;
        Assert.Equal((name, Seed()), ((string?)Saved(".json")["map_id"], (string?)Saved(".json")["seed"]));
        Assert.Equal(9, Saved("_wave.json").Count());
    }
}
