/*
 * Starts the download of a bundle and hands back either the finished operation or the pack itself.
 * All the public methods go through CreateRequest, and the overloads differ in whether a progress
 * tracker is passed on. The Full variants wrap the Partly ones in TakePack, which takes out the
 * pack and disposes the request for the caller.
 */
using Halden.App;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;
using Quillfen.Stratum.MarloTasks.Progress;
using Quillfen.Stratum.Utils;

namespace Halden.SyncAssetry;

/// <summary>Downloads bundles as tasks that tell their progress and can be cancelled.</summary>
public static class AssetPackLoader
{
    /// <summary>Ends with the finished operation. The caller takes the pack from its <see cref="AssetPackRequest"/>, and disposes that.</summary>
    public static IMarloTask<IWebRequestOperation> PartlyLoadAssetPack(string uri, CancellationToken cancellationToken = default) =>
        CreateRequest(uri).WaitAsync(cancellationToken);

    /// <inheritdoc cref="PartlyLoadAssetPack(string, CancellationToken)"/>
    public static IMarloTask<IWebRequestOperation> PartlyLoadAssetPack(
        string uri, IProgressTracker<float> progressTracker, CancellationToken cancellationToken = default) =>
        CreateRequest(uri).WaitAsync(progressTracker, cancellationToken);

    /// <summary>
    /// The caller owns the pack and has to dispose it.
    /// </summary>
    public static IMarloTask<AssetPack> FullLoadAssetPackAsync(string uri, CancellationToken cancellationToken = default) =>
        TakePack(PartlyLoadAssetPack(uri, cancellationToken));

    public static IMarloTask<AssetPack> FullLoadAssetPackAsync(
        string uri, IProgressTracker<float> progressTracker, CancellationToken cancellationToken = default) =>
        TakePack(PartlyLoadAssetPack(uri, progressTracker, cancellationToken));

    static AssetPackRequest CreateRequest(string uri) =>
        new(TheGame.GetClass<IRequestResponseManager>(), uri.ValidateEmptyString(nameof(uri)));

    static async IMarloTask<AssetPack> TakePack(IMarloTask<IWebRequestOperation> download)
    {
        // The cast holds because CreateRequest makes no other kind of request. Disposing the
        // request on leaving does not harm the pack, which reads from its own stream over the
        // downloaded bytes. GetContent throws an AssetException if the response was no success.
        using var request = (AssetPackRequest)(await download).WebRequest;
        return request.GetContent();
    }
}
