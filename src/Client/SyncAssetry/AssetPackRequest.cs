using System.IO.Compression;
using Quillfen.Network.Http;

namespace Halden.SyncAssetry;

/// <summary>The download of a bundle, which is kept in memory.</summary>
public sealed class AssetPackRequest(IRequestResponseManager http, string uri)
    : EngineWebRequest(http, new(HttpMethod.Get, new(uri)) { IsDownload = true })
{
    /// <summary>The caller owns the pack, which outlives the request.</summary>
    public AssetPack GetContent()
    {
        if (Response is not { IsSuccess: true, Body.Bytes: var bytes })
            throw new AssetException($"The bundle '{uri}' has not arrived: {Response?.HttpErrorMessage()}");
        return new(new ZipArchive(new MemoryStream(bytes)));
    }
}
