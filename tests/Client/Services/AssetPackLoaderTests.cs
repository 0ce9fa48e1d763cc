/*
 * Loads asset packs over a simulated connection and checks the outcomes: a zip whose entry can be
 * read as text, a missing address, a cancelled load and an empty address. The loads start together
 * and move on only when the game runs.
 */
using System.IO.Compression;
using Halden.SyncAssetry;

namespace Tests;

public class AssetPackLoaderTests
{
    [Fact]
    public void A_pack_arrives_fails_or_is_cancelled()
    {
        using var game = new HeadlessGame();
        using var cancelling = new CancellationTokenSource();
        var zip = new MemoryStream();
        // Both usings must end before the bytes are taken, because a zip gets its directory only
        // when the archive is disposed. ToArray still works on the closed stream.
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create))
        using (var writer = new StreamWriter(archive.CreateEntry("note").Open())) writer.Write("Hello");
        game.Link.Trouble = request => request.Uri.AbsolutePath == "/pack" ? new(request, 200, new(zip.ToArray(), null)) : new(request, 404);

        var loaded = AssetPackLoader.FullLoadAssetPackAsync("http://server.local/pack");
        var missing = AssetPackLoader.FullLoadAssetPackAsync("http://server.local/other");
        var cancelled = AssetPackLoader.FullLoadAssetPackAsync("http://server.local/pack", cancelling.Token);
        // Cancelled before any frame runs, so this load cannot have finished, though its address
        // is the good one.
        cancelling.Cancel();
        game.Run(.3);

        using var pack = loaded.Result;
        Assert.Equal("Hello", pack.LoadAsset("note", typeof(string)));
        Assert.Contains("NotFound", missing.Error!.Message);
        Assert.IsAssignableFrom<OperationCanceledException>(cancelled.Error);
        Assert.Throws<ArgumentNullException>("uri", () => AssetPackLoader.PartlyLoadAssetPack(""));
    }
}
