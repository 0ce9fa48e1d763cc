/*
 * Places the player's level, experience, two currencies and the menu key at fixed distances from
 * the upper left corner, in a strip 150 high.
 */
using Halden.Ui.Kit;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Main;

/// <summary>Level, currencies and menu, above the windows that ask for it.</summary>
public sealed class TopBar : Widget
{
    readonly Text level = Label("24", 40);

    public readonly Bar Experience = new(50, Filling.Ready, .52f) { Value = .62f, Text = "620/1000" };
    public readonly Counter Soft = new("soft", Colors.Soft) { Amount = 128_450 }, Hard = new("hard", Colors.Hard, sells: true) { Amount = 1_240 };
    public readonly Key Menu = new(Tone.Slate, Icon("menu", 44));

    /// <summary>
    /// The order matters: the experience bar spans 100 to 292, and the node around 76 covers its
    /// left end, with the level on top.
    /// </summary>
    protected override Component Build() =>
        Layers(
            Experience.Size(192, 50).Pin(0, 1, 196, -73),
            Node(90, Colors.Of("#9C86EE"), Colors.Of("#5A45A6"), .16f).Pin(0, 1, 76, -73),
            level.Pin(0, 1, 76, -73),
            Soft.Size(262, 64).Pin(0, 1, 461, -73),
            Hard.Size(290, 64).Pin(0, 1, 767, -73),
            Menu.Size(88, 88).Pin(0, 1, 1004, -75))
        .Height(150);
}
