/*
 * Loads a clip by its key and plays it into a texture that this widget owns, and disposes of when
 * another clip comes or the widget is destroyed.
 */
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CardPopup;

/// <summary>The clip that shows a card at work.</summary>
public sealed class CardVideo : Widget
{
    const int width = 420, height = 280;

    readonly LiveImage rawImage = new();
    readonly VideoPlayer videoPlayer = new();

    public async Task CreateVideoPreview(string key, CancellationToken token)
    {
        var clip = await Assetry.LoadAssetAsync<VideoClip>(key, token);
        // Cleared only after the new clip has loaded, so the old one plays on until then.
        ClearPreview();
        rawImage.Texture = new(width, height);
        videoPlayer.Play(clip, rawImage.Texture);
    }

    public void ClearPreview()
    {
        videoPlayer.Stop();
        rawImage.Texture?.Dispose();
        rawImage.Texture = null;
    }

    /// <summary>
    /// The margin is 6 on each side: 432 by 292 outside leaves the 420 by 280 of the texture.
    /// </summary>
    protected override Component Build() => Layers(rawImage.Fill(6), videoPlayer.Fill()).On(Well()).Size(width + 12, height + 12);

    protected override void Destroyed() => ClearPreview();
}
