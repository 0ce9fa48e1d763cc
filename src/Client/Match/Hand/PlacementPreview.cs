/*
 * Previews one card on the map while CardDrag holds it. CardDrag calls Place with the aimed cell,
 * or null off the map; a new cell moves the parts and runs Refresh, which sets IsValid, the
 * colours and the energy lines. Tick then only animates: it slides the figure and switches between
 * the lines. Destroying the preview also takes its blocked cells off the map again.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Art;
using Halden.Art.Effects;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Views;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match.Bubbles;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Hand;

/// <summary>
/// A card on the battlefield before it is played: its figure on the aimed cell, how far it reaches, and by turns the towers
/// that may feed it. Only the aimed cell is tested here. The other cells under a large tower are tested when it is dropped.
/// </summary>
public sealed class PlacementPreview(ICard card) : Component, ITickable
{
    /// <summary>The figure slides to the next cell in about this time; the frame under it is there at once.</summary>
    const float sliding = .03f;
    const double changesPerSecond = 2;
    /// <summary>How much is seen of a figure where it may not stand.</summary>
    const float refused = .5f;

    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EnergyController energyController = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameDeckController deckController = null!;
    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly PathLineFactory lineFactory = null!;
    [ZInject] readonly MapController mapController = null!;

    readonly EntityBehaviour figure = EntityViewFactory.Make($"{card.Id}");
    readonly BuildRadiusView radius = new();
    readonly CellMark frame = new();
    readonly List<SceneObject> lines = [];
    /// <summary>
    /// How many entries of lines belong to the aimed cell; those beyond it wait to be used again.
    /// </summary>
    int lineCount;

    /// <summary>Null while the pointer is not over the map.</summary>
    public MapCell? Cell { get; private set; }
    /// <summary>The card may be played there.</summary>
    public bool IsValid { get; private set; }

    public void Place(MapCell? cell)
    {
        // CardDrag calls this in each of its ticks, so a resting pointer must cost nothing.
        if (cell == Cell) return;
        // Must come before Cell is set, since the old cell tells which area to give back.
        if (card.HasBuildRadius) MoveBlockArea(cell);
        bool appears = Cell == null;
        Cell = cell;
        Object.Active = cell != null;
        if (cell == null) return;
        var place = Map.CellToWorld(cell.Value, 0);
        radius.BuildTransform.Position = place with { Y = .02f };
        frame.Object.Pose.Position = place with { Y = Heights.Cell };
        // On entering the map the figure starts at the cell, instead of sliding over from where it
        // was last seen.
        if (appears) figure.Object.Pose.Position = place;
        Refresh();
    }

    public void Tick()
    {
        if (Cell == null) return;
        var pose = figure.Object.Pose;
        // The exponent makes the slide independent of the frame rate: after .03 seconds 63% of the
        // way is done, whether in one frame or in three.
        pose.Position = Vector3.Lerp(pose.Position, Map.CellToWorld(Cell.Value, 0), 1 - MathF.Exp(-clock.UnscaledDelta / sliding));
        for (int i = 0; i < lineCount; i++) lines[i].Active = i == (int)(clock.Scaled * changesPerSecond % lineCount);
    }

    protected override void Created()
    {
        this.With(figure, radius, frame);
        figure.SetPreviewColor(gameSettings);
        frame.Object.Active = card.CardType == CardTypeEnum.Tower;
        radius.Object.Active = !card.HidePreviewRadius;
        if (!card.HidePreviewRadius) SizeRadius();
        // A tower may appear or fall under a resting pointer, when Place would not refresh.
        eventDispatcher.Subscribe<OnEntityCreated>(Refresh);
        eventDispatcher.Subscribe<OnEntityDestroyed>(Refresh);
        bubbleFactory.CreateCardPreviewText(card, figure.Object, () => IsValid).Forget();
        Object.Active = false;
    }

    protected override void Destroyed()
    {
        // Gives back the blocked cells of the last aimed cell; without this they would stay marked
        // on the map after the drag.
        Place(null);
        eventDispatcher.Unsubscribe<OnEntityCreated>(Refresh);
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(Refresh);
    }

    void SizeRadius()
    {
        switch (card.CardPreviewType)
        {
            case CardPreviewType.Circle:
                radius.SetCircle(Map.PhysicsSizeToEngine(card.GetPreviewRadius()));
                break;
            case CardPreviewType.Rect:
                var reach = card.GetPreviewRect();
                // The reach counts cells on either side of the middle one: a reach of 1 gives 2 *
                // 1 + 1 = 3 cells.
                radius.SetRect(new(Map.PhysicsSizeToEngine(2 * reach.X + 1), Map.PhysicsSizeToEngine(2 * reach.Y + 1)));
                break;
            default:
                EngineConsole.LogError($"Unknown card preview type {card.CardPreviewType}");
                break;
        }
    }

    /// <summary>The free cells are shown as if the tower stood there already.</summary>
    void MoveBlockArea(MapCell? to)
    {
        // The old area goes first because the two may overlap; that way the cells they share end
        // up blocked.
        if (Cell != null) mapController.ChangePreviewArea(card.GetBlockArea(Cell.Value), false);
        if (to != null) mapController.ChangePreviewArea(card.GetBlockArea(to.Value), true);
        // Makes BuildAreaHighlight repaint, which leaves out the cells blocked here.
        eventDispatcher.Trigger<OnTowerBuildAreaChanged>();
    }

    void Refresh()
    {
        if (Cell is not { } cell) return;
        IsValid = IsValidPreviewCell(cell);
        frame.Look = new(Helper.GetColor(IsValid ? FactionEnum.Player : FactionEnum.Enemy, gameSettings), Matter: Matter.Decal);
        var matter = IsValid ? Matter.Solid : Matter.Ghost;
        foreach (var mesh in figure.Skin.SkinMeshes)
            mesh.Renderer.Look = mesh.Renderer.Look with { Matter = matter, Alpha = IsValid ? 1 : refused };
        if (card.CardType == CardTypeEnum.Tower) DrawLines(cell);
    }

    bool IsValidPreviewCell(MapCell cell)
    {
        var player = deckController.SelectedPlayerId;
        // Only an outright false from the validator refuses the cell; without a validator the
        // comparison with null is false and the other tests decide.
        if (gameController.GetInputValidator()?.Invoke(player, card, cell) == false || !mapController.IsValidPosition(cell)) return false;
        // A spell may be aimed at any valid position, even an occupied one or one outside the
        // build area.
        if (card.CardType == CardTypeEnum.Spell) return true;
        return !mapController.HasEntity(cell) && !mapController.IsObstacle(cell) && mapController.IsBuildArea(player, cell);
    }

    void DrawLines(MapCell cell)
    {
        var from = Map.CellToWorld(cell, Heights.EnergyLine);
        lineCount = 0;
        if (IsValid)
            foreach (var (node, _) in energyController.FindConnectNodes(Map.CellToWorld2D(cell), deckController.SelectedPlayerId))
            {
                var feeder = new Vector3(node.Position.X, from.Y, node.Position.Y);
                // Passes the line already at this index, or null past the end of the list; in that
                // case the returned line is added below.
                var line = EnergyLine.Create(Object, feeder, from, null, lines.ElementAtOrDefault(lineCount), lineFactory);
                if (lineCount == lines.Count) lines.Add(line);
                lineCount++;
            }
        // Hides the lines in use as well; Tick turns on the one whose turn it is. On a refused
        // cell lineCount stays 0, so none comes back.
        foreach (var line in lines) line.Active = false;
    }
}
