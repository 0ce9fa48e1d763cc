/*
 * Gives each scenery template its behaviours on creation: both forests get light, the plain one
 * butterflies and the winter one snowfall, and the water gets currents.
 */
using Engine;
using Halden.Art.Field;
using Halden.Combat.Views;

namespace Halden.Combat.Biomes;

/// <summary>Light and life of the forest around a field.</summary>
[Template("forest_environment")]
public sealed class Forest : Component
{
    protected override void Created() => this.With(new SkinLightBehaviour(), new Butterflies());
}

[Template("winter_environment")]
public sealed class WinterForest : Component
{
    /// <summary>
    /// The direct light leans to red (.82 against .74 blue), the ambient light to blue (.88 against
    /// .73 red).
    /// </summary>
    protected override void Created() => this.With(
        new SkinLightBehaviour { Color = new(.82f, .76f, .74f), AmbientLight = new(.73f, .77f, .88f) },
        new Snowfall());
}

[Template("forest_water")]
public sealed class ForestWater : Component
{
    protected override void Created() => Object.Add(new Currents());
}
