using Engine;

namespace Halden.Cards.CardPopup;

/// <summary>Keeps the clips that have been loaded, and one texture to play them in.</summary>
public sealed class VideoPreviewPresenter : IDisposable, IDefaultBindGlobal
{
    readonly Dictionary<string, VideoClip> clips = [];
    RenderTexture? texture;

    public async Task<VideoClip> GetVideo(string key, CancellationToken token)
    {
        if (!clips.ContainsKey(key)) clips[key] = await Assetry.LoadAssetAsync<VideoClip>(key, token);
        return clips[key];
    }

    /// <summary>The first caller decides its size.</summary>
    public RenderTexture GetRenderTexture(int width, int height) => texture ??= new(width, height);

    public void Dispose() => texture?.Dispose();
}
