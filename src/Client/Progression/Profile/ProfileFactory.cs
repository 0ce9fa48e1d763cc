using Engine;
using Halden.App;
using Halden.Combat.Biomes;

namespace Halden.Progression.Profile;

public sealed class ProfileFactory(Scope container, GameSettings settings) : IDefaultBindGlobal
{
    public async Task<ProfileBiomeView> CreateBiomeView(BiomeModel biome, SceneObject parent, CancellationToken token)
    {
        var entry = container.Instantiate<ProfileBiomeView>(settings.profileBiomeView, parent);
        await entry.ApplyBiome(biome, token);
        return entry;
    }
}
