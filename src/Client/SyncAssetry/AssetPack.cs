/*
 * Reads entries of a zip archive by name and decodes them into a text, a clip or a picture,
 * depending on the type asked for. Open builds a pack from a file, while the constructor takes an
 * archive that is already open, as a finished download does. LoadSubAssets loads through
 * LoadAsset, so both share one cache. Dispose ends the pictures that were handed out along with
 * the archive.
 */
using System.IO.Compression;
using Engine;
using SkiaSharp;

namespace Halden.SyncAssetry;

/// <summary>An open bundle: a zip file of pictures, texts and clips, each read once.</summary>
public sealed class AssetPack(ZipArchive archive) : IDisposable
{
    /// <summary>
    /// The type is part of the key because one entry can be asked for both as a text and as a
    /// picture.
    /// </summary>
    readonly Dictionary<(string Name, Type Type), object?> loaded = [];

    /// <summary>None when the file is missing or no zip file.</summary>
    public static AssetPack? Open(string file)
    {
        try
        {
            return new(ZipFile.OpenRead(file));
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>None when the bytes hold nothing of that type.</summary>
    public static object? Decode(byte[] bytes, Type type)
    {
        if (type == typeof(string)) return System.Text.Encoding.UTF8.GetString(bytes);
        if (type == typeof(VideoClip)) return VideoClip.Read(bytes);
        if (type != typeof(Sprite)) return null;
        // FromEncodedData may put off the decoding, so ToRasterImage(true) unpacks the pixels here
        // and not at the first drawing.
        return SKImage.FromEncodedData(bytes) is { } image ? new PackedPicture(image.ToRasterImage(true)) : null;
    }

    public object? LoadAsset(string name, Type type)
    {
        if (loaded.TryGetValue((name, type), out object? asset)) return asset;
        if (archive.GetEntry(name) is not { } entry) return null;
        using var bytes = new MemoryStream();
        using (var stream = entry.Open()) stream.CopyTo(bytes);
        object? decoded = Decode(bytes.ToArray(), type);
        // A null is kept too, so bytes that cannot be decoded are not read again. A missing entry
        // returns earlier and is looked up anew each time.
        loaded[(name, type)] = decoded;
        return decoded;
    }

    public Array LoadSubAssets(string folder, Type type)
    {
        // Entries with an empty Name are directories. The slash keeps "art" from matching
        // "artwork/sled.png", but files in deeper folders do match.
        var files = archive.Entries.Where(entry => entry.Name != "" && entry.FullName.StartsWith($"{folder}/", StringComparison.Ordinal));
        object[] found = [.. files.Select(file => LoadAsset(file.FullName, type)).OfType<object>()];
        // The array gets the real element type, since an object[] could not be cast to Sprite[].
        var assets = Array.CreateInstance(type, found.Length);
        found.CopyTo(assets, 0);
        return assets;
    }

    public void Dispose()
    {
        foreach (var asset in loaded.Values.OfType<IDisposable>()) asset.Dispose();
        loaded.Clear();
        archive.Dispose();
    }

    sealed record PackedPicture(SKImage Image) : Sprite, IDisposable
    {
        static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

        /// <summary>Draws nothing when the bundle has been closed, since somebody may still show the picture.</summary>
        public override void Draw(SKCanvas canvas, SKRect area)
        {
            if (Image.Handle != 0) canvas.DrawImage(Image, area, smooth);
        }

        public void Dispose() => Image.Dispose();
    }
}
