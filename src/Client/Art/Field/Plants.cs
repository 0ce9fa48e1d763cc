/*
 * Builds the models of the forest once, when the class is first used, for all landscapes to share.
 * Those kept as Mesh are placed one by one by Landscape.Put, while Flower, Pebble and Tuft stay
 * Shape because Landscape.Strew merges them into the ground. Rings are given as radius, height and
 * paint, from the bottom up, and a radius of 0 closes a tip.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Field;

/// <summary>What grows and lies in the forest.</summary>
public static class Plants
{
    static Paint Windy(Paint paint) => paint with { Sway = .1f, Stripe = .9f };

    /// <summary>
    /// Each tier starts below the tip of the one before, .48 under .62 and .78 under .9, so no gap
    /// shows. Only the widest ring of a tier is windy. Colours need the prefix Palette where a mesh
    /// here has the same name.
    /// </summary>
    public static readonly Mesh Pine = new Shape()
        .Skin(5, (.1f, 0, WoodDark), (.08f, .2f, WoodDark))
        .Skin(7, (.3f, .16f, PineDark), (.44f, .2f, Windy(Palette.Pine)), (.14f, .62f, Palette.Pine))
        .At(yaw: 22).Skin(7, (.22f, .48f, PineDark), (.35f, .52f, Windy(Palette.Pine.Shade(1.12f))), (.1f, .9f, Palette.Pine))
        .At(yaw: 45).Skin(7, (.15f, .78f, PineDark), (.25f, .82f, Windy(PineLight)), (0, 1.28f, PineLight))
        .Settle(.5f, .6f).Mesh();

    /// <summary>
    /// The crown begins at .3 and the trunk ends at .4, inside it.
    /// </summary>
    public static readonly Mesh Round = new Shape()
        .Skin(5, (.08f, 0, Wood), (.06f, .4f, Wood))
        .Skin(9,
            (.2f, .3f, PineDark), (.4f, .48f, Windy(Palette.Bush.Shade(.92f))), (.42f, .68f, Windy(Palette.Bush)),
            (.3f, .9f, Windy(Palette.Bush.Shade(1.08f))), (0, 1.02f, Palette.Bush))
        .At(.27f, .42f, -.14f).Ball(.19f, Windy(Palette.Bush), 0)
        .Settle(.8f, .6f).Mesh();

    public static readonly Mesh Bush = new Shape()
        .At(0, .13f, 0).Ball(.26f, Palette.Bush, 0, .8f)
        .At(.2f, .09f, -.08f, 40).Ball(.17f, PineLight, 0, .8f)
        .At(-.17f, .08f, -.1f, 80).Ball(.15f, PineLight, 0, .8f)
        .Settle(.25f).Mesh();

    /// <summary>
    /// The centres lie lower than the radii, .12 against .34 for the largest, so the stones are
    /// sunk into the ground and show no underside.
    /// </summary>
    public static readonly Mesh Rock = new Shape()
        .At(.02f, .12f, .05f, 20).Ball(.34f, Palette.Rock, 0, .8f)
        .At(.22f, .06f, -.2f, 70).Ball(.18f, RockDark, 0, .8f)
        .At(-.27f, .05f, -.12f, 130).Ball(.15f, Palette.Rock, 0, .7f)
        .Settle(.3f).Mesh();

    /// <summary>
    /// The three small discs are spots on the cap, tilted to follow its slope; the last stem and
    /// cap are a second, smaller mushroom beside it.
    /// </summary>
    public static readonly Mesh Mushroom = new Shape()
        .Lathe(6, (.11f, 0, Cream), (.08f, .28f, Cream))
        .Lathe(8, (.1f, .24f, Cream), (.35f, .25f, Cap), (.28f, .42f, Cap.Shade(1.08f)), (.1f, .51f, Cap.Shade(1.12f)))
        .At(-.02f, .5f, -.04f, pitch: -8).Lathe(6, (.07f, 0, Cream), (.06f, .025f, Cream))
        .At(.17f, .42f, -.1f, pitch: -30, roll: -35).Lathe(6, (.06f, 0, Cream), (.05f, .025f, Cream))
        .At(-.17f, .41f, -.14f, pitch: -35, roll: 35).Lathe(6, (.05f, 0, Cream), (.04f, .025f, Cream))
        .At(.28f, 0, -.2f).Lathe(6, (.05f, 0, Cream), (.045f, .14f, Cream)).Lathe(7, (.05f, .12f, Cream), (.17f, .13f, Cap), (.06f, .25f, Cap.Shade(1.1f)))
        .Settle(.25f, .7f).Mesh();

    public static readonly Shape Flower = new Shape()
        .At(-.1f, 0, 0).Add(Bloom(White)).At(.1f, 0, -.08f).Add(Bloom(Palette.Blossom)).At(.04f, 0, .12f).Add(Bloom(White));

    public static readonly Shape Pebble = new Shape()
        .Skin(6, (.09f, 0, RockDark), (.07f, .05f, Palette.Rock), (0, .06f, Palette.Rock))
        .At(.13f, 0, -.05f).Skin(5, (.05f, 0, RockDark), (.035f, .04f, Palette.Rock), (0, .05f, Palette.Rock));

    public static readonly Shape Tuft = Blades();

    /// <summary>
    /// The leaves lie at -.16, just above the deep water at -.17, because Put places everything at
    /// height 0. A scale other than 1 would lift or sink them.
    /// </summary>
    public static readonly Mesh Lily = new Shape()
        .At(0, -.16f, 0).Lathe(7, (.17f, 0, PineLight), (.16f, .015f, PineLight))
        .At(.2f, -.16f, .14f).Lathe(6, (.1f, 0, Palette.Pine), (.09f, .015f, PineLight))
        .At(0, -.12f, 0).Ball(.06f, Blossom, 0, .7f)
        .Mesh();

    public static readonly Mesh Bridge = Planks().Mesh();

    /// <summary>
    /// The brass heart ends at .1, above the petals' tip at .07, so it shows from all sides.
    /// </summary>
    static Shape Bloom(Paint petals) => new Shape().Skin(5, (.075f, .03f, petals), (0, .07f, petals)).Skin(4, (.03f, .055f, Brass), (0, .1f, Brass));

    static Shape Blades()
    {
        var tuft = new Shape();
        for (int i = 0; i < 5; i++)
        {
            // From i = 0 to 4 the heights are .1, .18, .2, .18 and .1, and the outer blades lean
            // outwards by up to .06.
            float x = .045f * (i - 2), lean = .03f * (i - 2), high = .2f - .05f * Math.Abs(i - 2) + .03f * (i % 2);
            tuft.Triangle(new(x - .03f, 0, 0), new(x + lean, high, .03f), new(x + .03f, 0, 0), Sod, Meadow, Sod);
        }
        return tuft;
    }

    static Shape Planks()
    {
        var bridge = new Shape();
        // Planks .2 deep every .23 leave narrow gaps, and the yaw swings between -1.5 and 1.5
        // degrees so that they look laid by hand.
        for (int i = 0; i < 6; i++) bridge.At(0, -.06f, -.58f + i * .23f, yaw: i % 2 * 3 - 1.5f).Box(.8f, .07f, .2f, i % 2 == 0 ? WoodLight : Wood, .015f);
        // The beams run along z, across the river's flow, and like the planks reach beyond the
        // cell, onto the banks.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            bridge.At(.43f * side, -.02f, 0).Box(.08f, .14f, 1.34f, WoodDark, .02f)
                .At(.43f * side, -.1f, -.64f).Box(.14f, .36f, .14f, Wood, .03f).At(.43f * side, -.1f, .64f).Box(.14f, .36f, .14f, Wood, .03f);
        return bridge;
    }
}
