/*
 * Makes the visible figure for a card, unit or entity key and hangs it in the scene. Make
 * assembles figure, skin and behaviour without an entity; Spawn adds the entity, its place and a
 * parent root, while MakeShown poses the result for a window. Initialize has to run before Spawn,
 * which needs the three roots.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Art.Prizes;
using Halden.Combat.Biomes;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;

namespace Halden.Combat.Views;

/// <summary>Builds the views of entities, each kind under a root of its own.</summary>
public sealed class EntityViewFactory : IInitializable
{
    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly GameService gameService = null!;

    SceneObject entitiesParent = null!, towerParent = null!, pawnParent = null!;

    public void Initialize()
    {
        entitiesParent = Helper.FindSceneObject("entities", create: true)!;
        towerParent = Helper.FindSceneObject("towers", create: true)!;
        pawnParent = Helper.FindSceneObject("pawns", create: true)!;
    }

    public EntityBehaviour Spawn(IEntity parent, Vector3 point)
    {
        string id = parent.SourceId.ToString();
        // The active biome may name another figure for this id; without a biome or an entry the id
        // itself is the key.
        var view = Make(biomeService.GetActiveBiome(gameService.GameMode)?.Towers.GetValueOrDefault(id) ?? id);
        view.SetEntity(parent, point);
        (parent.IsType(EntityTypeEnum.Tower) ? towerParent : parent.IsType(EntityTypeEnum.Pawn) ? pawnParent : entitiesParent).Add(view.Object);
        return view;
    }

    /// <summary>A card or unit for a window that looks at it from the front, a little from above and aside; or a prize as it is.</summary>
    [Templates("models")]
    static EntityBehaviour MakeShown(string name)
    {
        const float aside = -24, tilt = -26;
        var view = Make(name);
        if (view.Figure is Chest) return view;
        var pose = view.Skin.SceneObject.Pose;
        // The right factor applies first: the figure turns about its vertical axis, then tilts. A
        // ShownTurn of 30 gives 30 - 24 = 6 degrees.
        pose.LocalRotation = Turn(Vector3.UnitX, tilt) * Turn(Vector3.UnitY, view.Figure.ShownTurn + aside);
        pose.LocalPosition = new(0, .4f, 0);
        pose.LocalScale = new(2.5f);
        if (view.Skin.TowerHead != null) view.Skin.TowerHead.Pose.LocalRotation = Turn(Vector3.UnitY, view.Figure.ShownAim);
        return view;
    }

    static Quaternion Turn(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees));

    /// <summary>The view of a card or unit that stands for no entity yet.</summary>
    public static EntityBehaviour Make(string key)
    {
        var figureView = new FigureView(Figures.Get(key));
        // Whatever is not a UnitFigure counts as a tower here, so its head goes to the skin.
        bool isTower = figureView.Figure is not UnitFigure;
        var skin = new Skin { SceneObject = figureView.Object, TowerHead = isTower ? figureView.Head : null };
        skin.SkinMeshes.Add(new(figureView, Materials.Built, Materials.Planned));
        var view = new EntityBehaviour(figureView, skin);
        figureView.Object.Pose.LocalScale = figureView.Figure.FieldScale;
        // The figure hangs on the stand and the stand on the view, so StepAside can shift the
        // figure while the view's object keeps the entity's true place.
        view.Object.Add(view.Stand);
        view.Stand.Add(figureView.Object);
        if (figureView.Figure is Art.Towers.Nexus) view.Object.Add(new NexusBehaviour(figureView));
        return view;
    }
}
