using Engine;
using Halden.Art.Field;

namespace Halden.Combat.Tiles;

/// <summary>What a tile shows on one cell.</summary>
/// <param name="Blueprint">Stands on the middle of the cell.</param>
/// <param name="Turn">Of the blueprint about the vertical axis, in degrees.</param>
public readonly record struct TileData(Cover Sprite, Mesh? Blueprint = null, float Turn = 0);
