/*
 * Starts a client in a training's preparation and plays it as a user would, with clicks, drags and
 * taps on screen positions. The constructor leads through the menu into the map, and the methods
 * then run enough frames for each action to take effect. The static members read the running game
 * through TheGame, so they describe whichever trainee is current.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Match;
using Halden.Match.Hand;

namespace Tests;

/// <summary>A developer in the preparation of a training.</summary>
sealed class Trainee : IDisposable
{
    /// <param name="folder">A second trainee in the same one is the same player after a restart.</param>
    /// <param name="prepare">Runs in the menu.</param>
    public Trainee(DirectoryInfo folder, string map = "brook", Action? prepare = null)
    {
        // An empty folder means a new player.
        bool isNew = folder.GetDirectories().Length == 0;
        Game = isNew ? SignedIn.EnterMenu(folder, isDeveloper: true) : SignedIn.Start(folder, isDeveloper: true);
        // Start returns earlier than EnterMenu does, so the way to the menu takes five more
        // seconds.
        if (!isNew) Game.Run(5);
        // Comes before the training starts, so that changed preferences are there when it reads
        // them.
        prepare?.Invoke();
        Get<GlobalStateController>().StartTraining(map);
        Game.Run(2);
    }

    public HeadlessGame Game { get; }
    public static PlayerId ChosenSide => Get<GameDeckController>().SelectedPlayerId;
    public static ITower[] Towers => [.. Get<EntityService>().GetEntities(onlyValids: true).OfType<ITower>()];

    /// <summary>What stands where, whose it is and whence its energy comes.</summary>
    public static string[] Board => [.. Towers.Select(tower => $"{tower.SourceId.Value} of {tower.PlayerId} at {tower.Cell} {EnergyOf(tower)}")];

    public static T Get<T>() where T : class => TheGame.GetClass<T>();

    public void Dispose() => Game.Dispose();

    /// <summary>Drags a card to the chosen side's free cell that is farthest from its nexus.</summary>
    public void Build(string card)
    {
        Drag(card, FindGround());
        Game.Run(.5);
    }

    public void Drag(string card, MapCell cell)
    {
        var pointers = Game.App.Pointers;
        // ScrollTo runs first and lets a frame pass, so the card is pressed where it lies after
        // scrolling.
        pointers.Down(Pointer.Mouse, ScrollTo(card));
        // A frame after each step lets the game see press, move and release one after another.
        Game.Run();
        pointers.Move(Pointer.Mouse, Pixel(cell));
        Game.Run();
        pointers.Up(Pointer.Mouse, Pixel(cell));
        Game.Run(.3);
    }

    public void Tap(MapCell cell)
    {
        Game.App.Pointers.Down(Pointer.Mouse, Pixel(cell));
        Game.Run();
        Game.App.Pointers.Up(Pointer.Mouse, Pixel(cell));
        Game.Run(.5);
    }

    /// <summary>
    /// Looks at the side chosen now, so a click on the other side's button changes the result.
    /// </summary>
    public static MapCell FindGround()
    {
        var field = Get<MapController>();
        var home = Get<EntityService>().GetNexus(ChosenSide)!.Position;
        return field.GetBuildArea(ChosenSide).Where(field.IsFree).MaxBy(cell => Vector2.Distance(Map.CellToWorld2D(cell), home));
    }

    /// <summary>Presses a button of the popup of saved boards.</summary>
    public void Press(string button, string? name = null, int? option = null)
    {
        // Opens the popup, then picks the zero-based option, then types the name. What is null
        // stays as the popup shows it.
        Game.Click("stateButton");
        if (option != null)
        {
            Game.Click("stateDropdown");
            Game.Click($"option_{option}");
        }
        if (name != null) Game.See("stateInput").GetBelow<TextField>().Single().Value = name;
        Game.Click(button);
        Game.Run(.3);
    }

    Vector2 ScrollTo(string card)
    {
        var view = Game.See($"cardsContainer/{card}").Get<GameCardView>()!;
        var list = Game.See("cards").GetBelow<ScrollView>().Single();
        // Slots below 16 are reached at one end of the list, 16 to 23 in the middle and the rest
        // at the other end: slot 20 gives .5.
        list.NormalizedPosition = new(0, view.SlotIndex < 16 ? 1 : view.SlotIndex < 24 ? .5f : 0);
        Game.Run();
        return Game.App.Screen.ToPixels(view.Rect.Position);
    }

    static Vector2 Pixel(MapCell cell) => Get<World>().MainCamera!.ToPixels(Map.CellToWorld(cell, 0));

    /// <summary>
    /// Joins the points of the path with arrows, and gives an empty text for a tower that consumes
    /// no energy.
    /// </summary>
    static string EnergyOf(ITower tower) =>
        tower.GetModuleComponent<IEnergyConsumer>() is { } node
            ? string.Join(" > ", Get<EnergyController>().GetRandomPathFromProvider(node).Points.Select(point => point.Position))
            : "";
}
