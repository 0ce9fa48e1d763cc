/*
 * Gives the forest's scenery its behaviours when the components are created: light and butterflies
 * for the land, currents for the water. The survival variants inherit all of this and differ only
 * in their template.
 */
using Engine;
using Halden.Combat.Models.Field;
using Halden.Combat.Views;

namespace Halden.Combat.Biomes;

/// <summary>Light and life of the forest around a field.</summary>
[Template("forest_environment")]
public class Forest : Component
{
    protected override void Created()
    {
        Object.Add(new SkinLightBehaviour());
        Object.Add(new Butterflies());
    }
}

[Template("forest_environment_pve")]
public sealed class ForestOfSurvival : Forest;

[Template("forest_water")]
public class ForestWater : Component
{
    protected override void Created() => Object.Add(new Currents());
}

[Template("forest_water_pve")]
public sealed class ForestWaterOfSurvival : ForestWater;
