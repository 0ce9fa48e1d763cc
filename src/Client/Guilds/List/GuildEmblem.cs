using Engine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.List;

/// <summary>A guild's own picture, or the usual pennant.</summary>
public sealed class GuildEmblem(float size) : Widget
{
    static readonly Sprite defaultIconSprite = new VectorIcon("guild", null, 4);
    readonly Image picture = new(defaultIconSprite) { CatchesTaps = false };

    /// <summary>A picture that can't be loaded leaves the one that is shown.</summary>
    public async Task Load(string? icon, CancellationToken token)
    {
        try
        {
            picture.Sprite = string.IsNullOrEmpty(icon) ? defaultIconSprite : await Assetry.LoadAssetAsync<Sprite>(icon, token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            EngineConsole.LogError($"Failed to apply guild icon: Icon '{icon}' not found\n{error}");
        }
    }

    protected override Component Build() => Layers(picture.Fill(size * .12f)).On(Well(size * .18f, .5f)).Size(size, size);
}
