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

    /// <summary>See-through while it is built; then it springs up.</summary>
    public void SetUnderConstruction(bool isBuilt)
    {
        model.Look = model.Look with { Matter = isBuilt ? Matter.Ghost : Matter.Solid, Alpha = isBuilt ? .65f : 1 };
        if (!isBuilt) model.Rise();
    }
}
