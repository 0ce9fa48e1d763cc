/*
 * Creates landscape views for the profile. A view is placed under its parent at once but returned
 * only after ApplyBiome, so the caller can rely on ReqRating.
 */
using Engine;
using Halden.App;
using Halden.Combat.Biomes;

namespace Halden.Progression.Profile;

public sealed class ProfileFactory(Scope container, GameSettings settings) : IDefaultBindGlobal
{
    public async Task<ProfileBiomeView> CreateBiomeView(BiomeModel biome, SceneObject parent, CancellationToken token)
    {
        var entry = Assetry.InstantiateSync<ProfileBiomeView>(settings.profileBiomeView, parent, container);
        await entry.ApplyBiome(biome, token);
        return entry;
    }
}
