/*
 * Holds the data files against the art: each card needs a figure, each blueprint a template, and
 * each figure must draw something in a range of motions. The first test works on the parsed JSON
 * alone, while the others start a HeadlessGame, which also gathers the errors that are reported
 * along the way.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Newtonsoft.Json.Linq;

namespace Tests;

public class FigureTests
{
    /// <summary>What the data files name must be there to see.</summary>
    [Fact]
    public void Everything_that_the_data_names_has_a_model()
    {
        string[] cards = new[] { "towers", "pawns", "spells" }.SelectMany(file => Data(file).Properties().Select(card => card.Name)).ToArray();
        Assert.NotEmpty(cards);
        Assert.Empty(cards.Except(Figures.Ids));
        // Blueprint fields may sit at any depth, so all descendants are searched and not just the
        // top level, where the card ids are.
        string[] blueprints = new[] { "towers", "pawns", "spells", "comeback" }
            .SelectMany(file => Data(file).Descendants().OfType<JProperty>())
            .Where(field => field.Name is "blueprint" or "enemy_blueprint" or "effect_blueprint")
            .Select(field => (string)field.Value!).Distinct().ToArray();
        Assert.NotEmpty(blueprints);
        Assert.All(blueprints, key => Assert.True(Template.Exists(key), key));
    }

    [Fact]
    public void Every_figure_shows_something_in_each_of_its_motions()
    {
        using var game = new HeadlessGame();
        var camera = game.Root.Add(new Camera());
        var list = new MeshList();
        Motion[] motions = [new(1), new(1, Walk: 1, Shot: .1f, Aim: 90), new(1, Age: .1f), new(2, Dead: .3f, Damage: 3)];
        foreach (string id in Figures.Ids)
            foreach (var motion in motions)
            {
                game.App.World.Collect(camera, list);
                Figures.Get(id).Pose(new(list, Matrix4x4.Identity, Appearance.Plain), motion);
                var (low, high) = list.Extent();
                // The model must have width and height, but may be flat in depth. One infinite or
                // NaN coordinate in high makes its squared length non-finite.
                Assert.True(low.X < high.X && low.Y < high.Y && float.IsFinite(high.LengthSquared()), id);
            }
    }

    [Fact]
    public void A_model_without_a_figure_is_reported_and_gets_a_plain_one()
    {
        // Not a using declaration, because Dispose is the call under test: it throws the errors
        // that no test announced.
        var game = new HeadlessGame();
        Assert.IsType<StandIn>(Figures.Get("flying_carpet"));
        Assert.Contains("flying_carpet", Assert.Throws<AggregateException>(game.Dispose).Message);
    }

    static JObject Data(string file) => JObject.Parse(Assets.Text($"data/{file}")!);
}
