using System.Runtime.CompilerServices;
using Engine;
using Halden.SyncAssetry;
using Quillfen.Stratum.Logging;

namespace Halden;

/// <summary>
/// The one door to templates, sprites, texts and clips. A key names what a catalogue keeps in a bundle, else what ships with the game.
/// All of it lies on this machine, so a task that is returned here has ended already.
/// </summary>
public static class Assetry
{
    static readonly ConditionalWeakTable<SceneObject, string> instances = [];
    static AssetCatalog[]? locators;

    static AssetCatalog[] Locators => LazyInitializer.EnsureInitialized(ref locators, AssetCatalog.Shipped);

    /// <summary>Reads the catalogues that ship with the game now, and not with the first asset.</summary>
    public static void Initialize() => _ = Locators;

    public static void AddLocator(AssetCatalog catalog) => locators = [.. Locators, catalog];

    /// <summary>Unloads its bundles too.</summary>
    public static void RemoveLocator(AssetCatalog catalog)
    {
        locators = [.. Locators.Where(other => other != catalog)];
        catalog.Release();
    }

    /// <summary>None, after a line in the log, for what can't be loaded. A template is made anew and stands nowhere yet.</summary>
    public static T? LoadAssetSync<T>(string key) where T : class
    {
        try
        {
            return Load<T>(key);
        }
        catch (AssetException error)
        {
            EngineConsole.LogError(error.Message);
            return null;
        }
    }

    /// <summary>Always something to show: a question mark stands in for what can't be loaded.</summary>
    public static Sprite LoadSprite(string key) => LoadAssetSync<Sprite>(key) ?? new VectorIcon("question");

    public static Task<T> LoadAssetAsync<T>(string key, CancellationToken token) where T : class =>
        Guard(() => Load<T>(key), token);

    public static Task<List<T>> LoadAssetsAsync<T>(IEnumerable<string> keys, MergeMode mode) where T : class =>
        Guard(() => Merge(keys, mode).Select(Fetch<T>).ToList(), CancellationToken.None);

    /// <summary>None, after a line in the log, when there is no such template.</summary>
    public static SceneObject? InstantiateSync(string key, SceneObject? parent) =>
        LoadAssetSync<Component>(key) is { } made ? Place(made, key, parent, null).Object : null;

    /// <summary>For a template that has to be there.</summary>
    /// <param name="scope">Fills its components, in place of the nearest one above the parent.</param>
    public static T InstantiateSync<T>(string key, SceneObject? parent, Scope? scope = null) where T : Component =>
        Place(Load<T>(key), key, parent, scope);

    /// <summary>None when the template has no such component; nothing stays behind then.</summary>
    public static T? TryInstantiate<T>(string key, SceneObject? parent, Scope scope) where T : Component =>
        Load<Component>(key) is T made ? Place(made, key, parent, scope) : null;

    public static Task<SceneObject> InstantiateAsync(string key, SceneObject? parent, CancellationToken token = default) =>
        Guard(() => InstantiateSync<Component>(key, parent).Object, token);

    /// <summary>False for an object that was not made here; it stays as it is.</summary>
    public static Task<bool> ReleaseInstanceAsync(SceneObject instance)
    {
        bool isOurs = instances.Remove(instance);
        if (isOurs) instance.Destroy();
        return Task.FromResult(isOurs);
    }

    /// <summary>Writes a line for each bundle of the asset that is not on this machine.</summary>
    public static void IsCached(string key, Type type)
    {
        foreach (var locator in Locators)
        {
            if (locator.Locate(key, type) is not { } location) continue;
            foreach (var bundle in location.Dependencies.Where(bundle => !File.Exists(bundle.InternalId)))
                EngineConsole.Log($"Bundle '{bundle.Key}' not cached for '{key}' ('{location.Key}')");
        }
    }

    static T Load<T>(string key) where T : class
    {
        IsCached(key, typeof(T));
        return Fetch<T>(key);
    }

    static T Fetch<T>(string key) where T : class
    {
        if (!Assets.IsInside(key)) throw new AssetException($"The key '{key}' leaves the content folder");
        foreach (var locator in Locators)
            if (locator.Locate(key, typeof(T)) is { } location) return (T)locator.Load(location, typeof(T));
        return FetchShipped(key, typeof(T)) as T ?? throw new AssetException($"There is no {typeof(T).Name} '{key}'");
    }

    static object? FetchShipped(string key, Type type)
    {
        if (type == typeof(Sprite)) return Sprites.Find(key);
        if (type.IsAssignableTo(typeof(Component))) return Template.Find(key);
        if (type == typeof(string)) return Assets.Text(key);
        return Assets.Find(key) is { } file ? AssetPack.Decode(File.ReadAllBytes(file), type) : null;
    }

    /// <summary>A label of a catalogue stands for all keys that carry it.</summary>
    static IEnumerable<string> Merge(IEnumerable<string> keys, MergeMode mode)
    {
        var sets = keys.Select(key => Locators.SelectMany(locator => locator.KeysOf(key)).DefaultIfEmpty(key)).ToList();
        if (sets.Count == 0) return [];
        return mode switch
        {
            MergeMode.Union => sets.SelectMany(set => set).Distinct(),
            MergeMode.Intersection => sets.Aggregate(Enumerable.Intersect),
            _ => sets[0],
        };
    }

    static T Place<T>(T made, string key, SceneObject? parent, Scope? scope) where T : Component
    {
        instances.Add(made.Object, key);
        made.Object.Scope = scope;
        made.Object.MoveTo(parent);
        // Components are filled when they first live, but a window that is still hidden has to use its parts before.
        if (scope != null && !made.Object.IsLive)
            foreach (var component in made.Object.GetBelow<Component>(inactive: true)) scope.Fill(component);
        return made;
    }

    static async Task<T> Guard<T>(Func<T> load, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        var asset = load();
        if (token.IsCancellationRequested && asset is SceneObject instance) await ReleaseInstanceAsync(instance);
        token.ThrowIfCancellationRequested();
        return asset;
    }
}
