/*
 * Holds the colours from which figures and scenes are built, as static values made once. A bare
 * hex number becomes a plain Paint by conversion, while the helpers at the end add what a hex
 * number cannot say: Glow for light sources, Ground for soil. Player and Enemy are bare vectors
 * and not paints; DioramaView, for one, sets Player as the Side of a Look to give team paint its
 * colour.
 */
using System.Numerics;
using Engine;

namespace Halden.Art;

/// <summary>The paints from which every figure is made.</summary>
public static class Palette
{
    // The owner. What is painted with these takes his colour when it is drawn.
    public static readonly Vector3 Player = Tint(0x2F80FF), Enemy = Tint(0xFA3E3E);
    /// <summary>
    /// Team has to be written first: static fields are set in the order of the text, and the other
    /// two are derived from it.
    /// </summary>
    public static readonly Paint Team = new(Vector4.One, Side: 1), TeamDark = Team.Shade(.68f), TeamStriped = Team with { Stripe = .8f };

    // Toys.
    public static readonly Paint Wood = 0xC98450, WoodDark = 0x8E5640, WoodLight = 0xEDBB7E, Cream = 0xFFF0D2,
        Stone = 0xEFE4D6, StoneDark = 0xA69DB4, Iron = 0x6D6B8C, IronDark = 0x47425F, Brass = 0xFFC240, BrassDark = 0xCF8A30,
        Tin = 0xCDD6E8, TinDark = 0x8E97B4, Copper = 0xE08A52, CopperLight = 0xF3AA78, CopperDark = 0xA8573C,
        Skin = 0xFFD2A6, Ice = 0xC4EFFF, IceDark = 0x84CFF2, White = 0xFFFFFF, Ink = 0x2B2242;

    // Light sources.
    public static readonly Paint Mana = Lamp(0xFF9A2E), Spell = Lamp(0xC46BFF), Ember = Lamp(0xFF8A2A), Spark = Lamp(0xFFE27A), Leaf = Lamp(0x85FF66),
        TeamGlow = new(Vector4.One, Side: 1, Glow: 1);

    // Forest.
    public static readonly Paint Grass = Soil(0xA3D26B), GrassOdd = Soil(0x99CB64), Meadow = Soil(0x7FBB5E), MeadowFar = Soil(0x4F9160),
        Sod = Soil(0x5C9A4C), Sand = Soil(0xEFDDAA), SandDark = Soil(0xC6A070), Water = Soil(0x57C3CE), WaterDeep = Soil(0x3FA3BC), Foam = Soil(0xE2FAF0),
        Pine = 0x3FA07A, PineDark = 0x2C7168, PineLight = 0x6CC285, Bush = 0x84C95F, Rock = 0xC4BDCB, RockDark = 0x968FA8, Cap = 0xEE7F58, Blossom = 0xFFC9DC;

    static Vector3 Tint(uint rgb) => Paint.Rgb(rgb).AsVector3();
    static Paint Lamp(uint rgb) => new(Paint.Rgb(rgb), Glow: 1);
    static Paint Soil(uint rgb) => new(Paint.Rgb(rgb), Ground: 1);
}
