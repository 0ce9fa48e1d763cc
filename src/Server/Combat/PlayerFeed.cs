using Halden.Combat.Maps;
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Server.Combat;

/// <summary>
/// What one player hears, from his own end of the map: he sees himself below, so for the upper one every cell is turned.
/// </summary>
sealed class PlayerFeed(Side side, MapGrid grid)
{
    readonly List<(MessageOrder Order, IData Message)> queue = [];

    public Side Side => side;
    /// <summary>How many spells there were before this player's client began to count them.</summary>
    public uint KnownSpells { get; set; }

    public int Index(MapCell cell) => Turn(grid.GetIndex(cell), grid.Width * grid.Height);
    public int Index(PhysicsCell cell) => Turn(grid.GetIndex(cell), grid.PhysicsWidth * grid.PhysicsHeight);

    /// <summary>The index of a footprint's lowest cell as this player sees it.</summary>
    public int Anchor(MapCell cell, int size) => Index(side.IsTurned ? new(cell.X + size - 1, cell.Y + size - 1) : cell);

    /// <summary>The index of the physics cell in the middle of that lowest cell.</summary>
    public int AnchorMiddle(MapCell cell, int size) => grid.GetIndex(grid.GlobalToPhysics(grid.GetPosition(Anchor(cell, size))));

    /// <summary>The lowest cell of a footprint that this player named.</summary>
    public MapCell? CellOf(int index, int size = 1)
    {
        if (index < 0 || index >= grid.Width * grid.Height) return null;
        var cell = grid.GetPosition(Turn(index, grid.Width * grid.Height));
        return side.IsTurned ? new(cell.X - size + 1, cell.Y - size + 1) : cell;
    }

    public EntityId SpellId(uint number) => new(number > KnownSpells ? number - KnownSpells : 0);

    public void Enqueue(MessageOrder order, IData message) => queue.Add((order, message));

    /// <summary>All since the last time, in the order in which a client can follow them.</summary>
    public List<IData> Take()
    {
        List<IData> messages = [.. queue.OrderBy(item => item.Order).Select(item => item.Message)];
        queue.Clear();
        return messages;
    }

    int Turn(int index, int count) => side.IsTurned ? count - 1 - index : index;
}

/// <summary>The order of the messages within a step.</summary>
enum MessageOrder
{
    Created,
    Activated,
    Target,
    Route,
    Attack,
    Health,
    Freeze,
    Captured,
    Destroyed,
    /// <summary>A new tower, perhaps where another one has just fallen.</summary>
    Built,
    /// <summary>After the fall of the fort that gives it.</summary>
    Bonus,
    Mana
}
