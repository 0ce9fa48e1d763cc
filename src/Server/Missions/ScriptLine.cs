using Halden.Combat.Maps;
using Quillfen.Stratum.Data;

namespace Server.Missions;

/// <summary>One line of a mission's script. Cells are [x, y], with the player below.</summary>
sealed class ScriptLine : IData
{
    public enum Verb
    {
        Unknown,
        /// <summary>Stops the battle until the text is tapped away. It shows elements, an area or nothing.</summary>
        [DataName("say")] Say,
        /// <summary>Stops the battle, once the mana suffices, until the player has played the card on the cell.</summary>
        [DataName("play")] Play,
        /// <summary>The opponent builds the card on the cell, free of charge.</summary>
        [DataName("build")] Build,
        [DataName("set_health")] SetHealth,
        /// <summary>This and the following let the battle run.</summary>
        [DataName("wait")] Wait,
        [DataName("wait_active")] WaitActive,
        [DataName("wait_gone")] WaitGone,
        /// <summary>Until the opponent has no pawns.</summary>
        [DataName("wait_clear")] WaitClear,
    }

    [DataName("do")] public Verb verb = Verb.Unknown;
    [DataName("l10n_key")] public string text = "";
    /// <summary>The height of the text on the screen, from 0 to 1.</summary>
    [DataName("pos")] public float pos = .8f;
    [DataName("elements")] public string[] elements = [];
    /// <summary>The lower left cell and the upper right one.</summary>
    [DataName("area")] public int[][]? area = null;
    [DataName("card")] public string? card = null;
    [DataName("cell")] public Int2 cell = default;
    /// <summary>The cell is only a suggestion.</summary>
    [DataName("anywhere")] public bool isAnywhere = false;
    /// <summary>Where the tower stands that feeds what the opponent builds; without it his nexus does.</summary>
    [DataName("feeder")] public Int2? feeder = null;
    [DataName("health")] public float health = 0;
    [DataName("seconds")] public float seconds = 0;

    public MapCell Cell => new(cell.X, cell.Y);
    public MapCell? Feeder => feeder is { } place ? new(place.X, place.Y) : null;

    /// <summary>All that it names.</summary>
    public IEnumerable<MapCell> Cells => [Cell, Feeder ?? Cell, .. (area ?? []).Select(corner => new MapCell(corner[0], corner[1]))];
}
