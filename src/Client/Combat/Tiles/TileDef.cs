using Halden.Combat.Modules;

namespace Halden.Combat.Tiles;

/// <summary>What a tile means to the game.</summary>
public abstract class TileDef : GameDef;
