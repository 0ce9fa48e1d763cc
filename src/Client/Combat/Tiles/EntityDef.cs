namespace Halden.Combat.Tiles;

/// <summary>A tile that marks where an entity stands.</summary>
public sealed class EntityDef : TileDef
{
    public bool IsNexus { get; init; }
}
