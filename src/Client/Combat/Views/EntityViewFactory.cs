using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Models;
using Halden.Common;

namespace Halden.Combat.Views;

/// <summary>Builds the views of entities, each kind under a root of its own.</summary>
public sealed class EntityViewFactory
{
    public EntityBehaviour Spawn(IEntity parent, Vector3 point)
    {
        var view = new EntityBehaviour(new Model(Figures.Get(parent.SourceId.ToString())));
        Helper.FindSceneObject(parent.IsType(EntityTypeEnum.Tower) ? "towers" : parent.IsType(EntityTypeEnum.Pawn) ? "pawns" : "entities", create: true)!.Add(view.Object);
        view.SetEntity(parent, point);
        return view;
    }
}
