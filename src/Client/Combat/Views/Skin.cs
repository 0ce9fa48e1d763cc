using System.Numerics;
using Engine;
using Halden.Combat.Models;

namespace Halden.Combat.Views;

/// <summary>The parts of a view that take the colours of its side, turn, or change while it is built.</summary>
public sealed class Skin(Model model)
{
    public Model Model => model;
    public SceneObject SceneObject => model.Object;
    public SceneObject TowerHead => model.Head;
    public Vector3 LookUpwards { get; init; } = Vector3.UnitY;
}
