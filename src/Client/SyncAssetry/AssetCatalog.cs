using Engine;
using Newtonsoft.Json;

namespace Halden.SyncAssetry;

/// <summary>
/// Says which keys lie in bundles. It is the file "catalog.json" of a folder; each version of a bundle lies beside it as NAME_HASH.zip.
/// <code>{"bundles": {"winter": "a1"}, "assets": {"art/sled": {"file": "sled.png", "bundles": ["winter"], "labels": ["toys"]}}}</code>
/// </summary>
public sealed class AssetCatalog
{
    const string fileName = "catalog.json";

    readonly string folder;
    readonly Contents contents;
    readonly SyncBundleProvider bundleProvider = new();
    readonly SyncBundledAssetProvider assetProvider = new();
    readonly Dictionary<ResourceLocation, object?> opened = [];

    public AssetCatalog(string folder)
    {
        this.folder = folder;
        contents = JsonConvert.DeserializeObject<Contents>(File.ReadAllText(Path.Combine(folder, fileName)))!;
    }

    /// <summary>That of content/bundles, if the game ships with bundles.</summary>
    internal static AssetCatalog[] Shipped() => File.Exists(Assets.PathOf($"bundles/{fileName}")) ? [new(Assets.PathOf("bundles"))] : [];

    /// <summary>Templates are code, so no bundle holds one.</summary>
    public ResourceLocation? Locate(string key, Type type) =>
        !type.IsAssignableTo(typeof(Component)) && contents.Assets.TryGetValue(key, out var asset)
            ? new(key, asset.File, [.. asset.Bundles.Select(LocateBundle)])
            : null;

    public IEnumerable<string> KeysOf(string label) =>
        contents.Assets.Where(asset => asset.Value.Labels?.Contains(label) == true).Select(asset => asset.Key);

    internal object Load(ResourceLocation location, Type type)
    {
        // Windows are rehearsed beside the game's thread, and ask for their pictures there.
        lock (opened)
        {
            var handle = new ProvideHandle(location, type, [.. location.Dependencies.Select(Open)]);
            assetProvider.Provide(handle);
            if (!handle.IsSuccessful) throw new AssetException(handle.Error ?? $"There is no {type.Name} '{location.Key}' in its bundle");
            return handle.Result!;
        }
    }

    internal void Release()
    {
        lock (opened)
        {
            foreach (var (location, bundle) in opened) bundleProvider.Release(location, bundle);
            opened.Clear();
        }
    }

    ResourceLocation LocateBundle(string name)
    {
        string file = $"{name}_{contents.Bundles.GetValueOrDefault(name)}.zip";
        return Assets.IsInside(file) ? new(name, Path.Combine(folder, file)) : throw new AssetException($"The bundle '{name}' leaves its folder");
    }

    /// <summary>A bundle that failed is tried again the next time.</summary>
    object? Open(ResourceLocation bundle)
    {
        if (opened.TryGetValue(bundle, out object? resource)) return resource;
        var handle = new ProvideHandle(bundle, typeof(SyncAssetBundleResource));
        bundleProvider.Provide(handle);
        if (handle.IsSuccessful) opened.Add(bundle, handle.Result);
        return handle.Result;
    }

    sealed record Contents(Dictionary<string, string> Bundles, Dictionary<string, Asset> Assets);

    sealed record Asset(string File, string[] Bundles, string[]? Labels);
}
