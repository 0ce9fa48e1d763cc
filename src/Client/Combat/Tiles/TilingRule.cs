namespace Halden.Combat.Tiles;

/// <summary>What a rule tile shows where its neighbours are as the rule asks.</summary>
/// <param name="Neighbors">Steps to any of the eight cells around, each with what must hold there.</param>
public sealed record TilingRule(TileData Shows, params (int X, int Y, int Neighbor)[] Neighbors)
{
    public const int This = 1, NotThis = 2;
}
