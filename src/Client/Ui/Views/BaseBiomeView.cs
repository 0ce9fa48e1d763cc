/*
 * Shows a biome's preview at a fixed size; the sprite loads synchronously, so callers get a task
 * that has already ended.
 */
using Engine;
using Halden.Combat.Biomes;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Views;

[Template("biome")]
public class BaseBiomeView : Widget
{
    protected readonly Image icon = new() { CatchesTaps = false };

    public virtual Task ApplyBiome(BiomeModel biome, CancellationToken token)
    {
        // A cancelled call returns here, before the name or the picture changes.
        if (token.IsCancellationRequested) return Task.FromCanceled(token);
        Object.Name = $"biome_{biome.BiomeId}";
        icon.Sprite = Assetry.LoadSprite(biome.Preview);
        return Task.CompletedTask;
    }

    public void ClearBiome() => Object.Name = "biome_none";

    protected override Component Build() => Layers(icon.Fill()).Size(220, 220);
}
