using System.Numerics;
using Engine;

namespace Halden.Art.Road;

/// <summary>The small scene that stands for a region on the survival road.</summary>
/// <param name="Soil">Lies flat on the foot and takes shadows.</param>
/// <param name="Post">Where the winding post stands.</param>
public sealed record Diorama(Mesh Soil, Mesh Props, Vector2 Post, Diorama.Plant[] Plants, Diorama.Toy[] Toys)
{
    public sealed record Plant(Mesh Mesh, float X, float Z, float Size = 1, float Turn = 0);

    /// <param name="Figure">The id of a unit's figure.</param>
    public sealed record Toy(string Figure, float X, float Z, float Turn);
}
