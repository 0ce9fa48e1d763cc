/*
 * Checks how assets are found, instantiated, released and played, using a HeadlessGame that each
 * test starts and disposes for itself. Loads go through the static Assetry class, whose locators
 * and the static EngineConsole event outlive a single game, so the bundle test unhooks both at its
 * end. That test writes a catalog and a zip into a temporary folder, registers them as a locator
 * and loads by key, by folder and by label. The clip test drives a VideoPlayer through game time
 * and reads the colour that reaches the screen.
 */
using System.IO.Compression;
using Engine;
using Halden;
using Halden.Combat.Paths;
using Halden.SyncAssetry;
using Quillfen.Stratum.Logging;
using SkiaSharp;

namespace Tests;

public sealed class AssetryTests
{
    [Theory]
    [InlineData("../Tests.deps")]
    [InlineData("data/../../Tests.deps")]
    [InlineData("/etc/hosts")]
    public void A_key_that_leaves_the_content_folder_is_refused(string key)
    {
        using var game = new HeadlessGame();
        game.ExpectErrors("leaves the content folder");
        Assert.Null(Assetry.LoadAssetSync<string>(key));
        Assert.Null(Assets.Text(key));
        Assert.Throws<AssetException>(() => game.Await(Assetry.LoadAssetAsync<Sprite>(key, default)));
    }

    [Fact]
    public void Instances_obey_their_token_and_only_ours_are_released()
    {
        using var game = new HeadlessGame();
        var parent = new SceneObject("parent");
        // A cancelled token ends in a cancelled task and an unknown template in a faulted one; in
        // neither case may a half-made child stay under the parent.
        Assert.True(Assetry.InstantiateAsync("card", parent, new(canceled: true)).IsCanceled);
        Assert.True(Assetry.InstantiateAsync("no_such_template", parent).IsFaulted);
        Assert.Empty(parent.Children);

        var card = game.Await(Assetry.InstantiateAsync("card", parent));
        // The parent was made with new, not by InstantiateAsync, so releasing it answers false and
        // leaves it alive.
        Assert.Equal((true, false), (game.Await(Assetry.ReleaseInstanceAsync(card)), game.Await(Assetry.ReleaseInstanceAsync(parent))));
        Assert.Equal((false, true), (card.Exists(), parent.Exists()));
    }

    [Fact]
    public void Assets_come_out_of_zip_bundles_and_a_missing_bundle_is_named()
    {
        using var game = new HeadlessGame();
        string folder = Directory.CreateTempSubdirectory("bundles").FullName;
        // A bundle's file name is its key and value joined by an underscore, so winter is read
        // from winter_a1.zip. Summer is listed but gets no zip, which is the failure checked
        // below.
        File.WriteAllText(Path.Combine(folder, "catalog.json"), """
            {"bundles": {"winter": "a1", "summer": "b2"}, "assets": {
              "test/sled": {"file": "toys/sled.txt", "bundles": ["winter"], "labels": ["cold", "toy"]},
              "test/snow": {"file": "snow.txt", "bundles": ["winter"], "labels": ["cold"]},
              "test/toys": {"file": "toys", "bundles": ["winter"]},
              "test/kite": {"file": "kite.txt", "bundles": ["summer"]}}}
            """);
        using (var zip = ZipFile.Open(Path.Combine(folder, "winter_a1.zip"), ZipArchiveMode.Create))
        {
            foreach (string file in (string[])["toys/sled", "toys/skates", "snow"])
            {
                // The writer is disposed at the end of each turn, because an archive in Create
                // mode can have just one entry open at a time.
                using var text = new StreamWriter(zip.CreateEntry($"{file}.txt").Open());
                text.Write(Path.GetFileName(file));
            }
        }
        List<string> log = [];
        void Hear(string text, string stackTrace, ConsoleLineKind kind) => log.Add(text);
        var catalog = new AssetCatalog(folder);
        Assetry.AddLocator(catalog);
        EngineConsole.Received += Hear;

        Assert.Equal("sled", Assetry.LoadAssetSync<string>("test/sled"));
        Assert.Equal(["sled", "skates"], Assetry.LoadAssetSync<List<string>>("test/toys")!);
        // The sled carries both labels, yet the union lists it once; the snow has one label and so
        // drops out of the intersection.
        Assert.Equal(["sled", "snow"], game.Await(Assetry.LoadAssetsAsync<string>(["cold", "toy"], MergeMode.Union)));
        Assert.Equal(["sled"], game.Await(Assetry.LoadAssetsAsync<string>(["cold", "toy"], MergeMode.Intersection)));
        Assert.Empty(log);

        game.ExpectErrors("the bundle failed", "Unable to load dependent bundle");
        Assert.Null(Assetry.LoadAssetSync<string>("test/kite"));
        Assert.Equal("Bundle 'summer' not cached for 'test/kite' ('test/kite')", log[0]);

        EngineConsole.Received -= Hear;
        Assetry.RemoveLocator(catalog);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_clip_plays_its_frames_over_and_over()
    {
        // A GIF of one pixel: red for half a second, then blue.
        const string redThenBlue = "R0lGODlhAQABAPAAAP8AAAAAACH5BAAyAAAAIf8LTkVUU0NBUEUyLjADAQAAACwAAAAAAQABAAACAkQB"
            + "ACH5BAAyAAAALAAAAAABAAEAgAAA/wAAAAICRAEAOw==";
        using var game = new HeadlessGame();
        using var clip = VideoClip.Read(Convert.FromBase64String(redThenBlue))!;
        var texture = new RenderTexture(1, 1);
        var picture = new LiveImage { Texture = texture }.Named("film").Fill();
        game.Root.Add(picture.Object);
        picture.Object.Add(new VideoPlayer()).Play(clip, texture);

        // This first quarter second puts the samples in the middle of the half-second frames: .25
        // is red, .75 blue, and 1.25 red again after the loop.
        game.Run(.25);
        foreach (var colour in (SKColor[])[SKColors.Red, SKColors.Blue, SKColors.Red])
        {
            Assert.Equal(colour, game.Colour("film"));
            game.Run(.5);
        }
    }
}
