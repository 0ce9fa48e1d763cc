using Quillfen.Stratum.Logging;

namespace Halden.SyncAssetry;

/// <summary>A bundle that is read from its file within the call.</summary>
public sealed class SyncAssetBundleResource
{
    AssetPack? pack;

    /// <summary>None when it could not be read, and after it was unloaded.</summary>
    public AssetPack? GetAssetPack() => pack;

    internal void Start(ProvideHandle handle)
    {
        pack = AssetPack.Open(handle.Location.InternalId);
        if (pack == null) EngineConsole.LogError("the bundle failed " + handle.Location.InternalId);
        handle.Complete(this, isSuccessful: pack != null);
    }

    internal void Unload()
    {
        pack?.Dispose();
        pack = null;
    }
}
