/*
 * Shows the name, seed and counts of a generated map with a colour legend, and below them a status
 * line and the buttons of the tool. Build arranges labels and buttons that exist as fields, so
 * Show and Tell only change the values of the labels. The panel attaches no action to its buttons;
 * they are public so that its owner can.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Tools.MapGenerator;

/// <summary>
/// What stands above and below the preview of a generated map. Its texts are not translated: the tool runs without
/// the game's data.
/// </summary>
public sealed class MapToolPanel : Widget
{
    /// <summary>The middle of the stage that the panel leaves free.</summary>
    public static readonly Vector2 PreviewSize = new(1040, 1120);

    public readonly KitButton
        generateButton = Key(Tone.Yellow, "Generate"),
        debugButton = Key(Tone.Slate, "Debug"),
        saveMapButton = Key(Tone.Blue, "Save map"),
        saveWaveButton = Key(Tone.Blue, "Save wave"),
        exportAllButton = Key(Tone.Blue, "Export all");

    readonly Text nameLabel = Heading(size: 56), seedLabel = Label(""), countsLabel = Small("", size: 30), statusLabel = Sentence(size: 26);

    /// <summary>
    /// Camps has to be set by now, since a null would throw at the count.
    /// </summary>
    public void Show(string name, MapData map)
    {
        int Count(int entity) => map.Entities.Count(other => other == entity);

        nameLabel.Value = Markup.Plain(name);
        seedLabel.Value = $"Seed {map.Seed}";
        countsLabel.Value = $"{map.Size.X} × {map.Size.Y} cells, {map.Camps!.Count} camps, "
            + $"{Count(TowerGenerator.drelictValue)} springs, {Count(TowerGenerator.gateValue)} gates";
        // This replaces the status line, so a message that should stay visible has to be told
        // after Show.
        Tell("G generates a map with a new seed");
    }

    public void Tell(string status) => statusLabel.Value = Markup.Plain(status);

    protected override Component Build()
    {
        string[] marks = ["nexus", "spring", "fort", "tower or gate"];
        // Zip pairs by position, so the names must keep the order of materialsForTowers. A name or
        // material without a partner would be dropped silently.
        var legend = Row(36, [.. marks.Zip(RandomMapView.materialsForTowers, Legend)]);
        var header = Column(16, nameLabel, seedLabel, countsLabel, legend).Pad(32).On(Plate());
        var buttons = Column(20,
            statusLabel.Height(76),
            Row(20, generateButton.Grow(2), debugButton.Grow()).Height(110),
            Row(20, saveMapButton.Grow(), saveWaveButton.Grow(), exportAllButton.Grow()).Height(110));
        return Layers(Column(0, header, Space(), buttons).Pad(32).OnStage());
    }

    static Component Legend(string name, Paint material)
    {
        // The material holds its colour as floats from 0 to 1, and the cast turns them into bytes.
        // Without a fourth value the colour is opaque.
        var color = (SKColor)new SKColorF(material.Color.X, material.Color.Y, material.Color.Z);
        var label = Small("");
        label.Value = name;
        return Row(10, Node(34, color, color), label);
    }

    static KitButton Key(Tone tone, string text) => new(tone, "", 42) { Text = text };
}
