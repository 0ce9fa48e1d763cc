using Quillfen.Stratum.Logging;

namespace Halden.SyncAssetry;

/// <summary>Opens and closes bundles.</summary>
public sealed class SyncBundleProvider
{
    public void Provide(ProvideHandle handle) => new SyncAssetBundleResource().Start(handle);

    /// <summary>All that was loaded from the bundle goes with it.</summary>
    public void Release(ResourceLocation location, object? asset)
    {
        ArgumentNullException.ThrowIfNull(location);
        if (asset == null)
        {
            EngineConsole.LogWarning(
                $"Releasing null asset bundle from location {location}.  This is an indication that the bundle failed to load.");
        }
        (asset as SyncAssetBundleResource)?.Unload();
    }
}
