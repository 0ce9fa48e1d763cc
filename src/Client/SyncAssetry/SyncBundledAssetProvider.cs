/*
 * Answers a ProvideHandle with an asset from the first bundle among its dependencies, choosing by
 * the requested type between a single entry and a whole folder.
 */
namespace Halden.SyncAssetry;

/// <summary>Takes an asset out of its bundle. An array or a list gets all that lies in the folder of that name.</summary>
public sealed class SyncBundledAssetProvider
{
    public void Provide(ProvideHandle handle)
    {
        // A bundle that failed to open still arrives here as a resource, but its pack is null, so
        // it ends in this branch as well.
        if (handle.Dependencies.OfType<SyncAssetBundleResource>().FirstOrDefault()?.GetAssetPack() is not { } pack)
        {
            handle.Complete(null, isSuccessful: false, "Unable to load dependent bundle from location " + handle.Location);
            return;
        }
        object? result = Load(pack, handle.Location.InternalId, handle.Type);
        // An empty array or list counts as a failure, just like a missing entry.
        handle.Complete(result, isSuccessful: result is not (null or System.Collections.ICollection { Count: 0 }));
    }

    static object? Load(AssetPack pack, string name, Type type)
    {
        if (type.IsArray) return pack.LoadSubAssets(name, type.GetElementType()!);
        // True for List<Sprite> and also for IReadOnlyList<Sprite>, which a List<Sprite> can be
        // assigned to.
        bool isList = type.IsGenericType && type.IsAssignableFrom(ListOf(type));
        if (!isList) return pack.LoadAsset(name, type);
        return Activator.CreateInstance(ListOf(type), [pack.LoadSubAssets(name, type.GenericTypeArguments[0])]);
    }

    static Type ListOf(Type type) => typeof(List<>).MakeGenericType(type.GenericTypeArguments[0]);
}
