using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Hand;

namespace Tests;

/// <summary>A player's cards and pointer in a match against the local server.</summary>
sealed class MatchHand : IDisposable
{
    /// <param name="seconds">After "Battle" was pressed; by then a match has usually had its introduction.</param>
    public MatchHand(double seconds = 18)
    {
        Game = SignedIn.EnterMenu();
        Game.Click("startButton");
        Game.Run(seconds);
    }

    /// <summary>For a game that is in a match already.</summary>
    public MatchHand(HeadlessGame game) => Game = game;

    public HeadlessGame Game { get; }
    public GameDeckController Deck => Get<GameDeckController>();
    public MapController Field => Get<MapController>();
    public PlayerId Player => Get<GameService>().PlayerId;

    public void Dispose() => Game.Dispose();

    public static T Get<T>() where T : class => TheGame.GetClass<T>();

    public ICard Held(int slot) => Deck.PeekFromHand(Player, false, slot)!;
    public int Find(CardTypeEnum type) => Enumerable.Range(0, 4).First(slot => Held(slot).CardType == type);

    /// <summary>A cell on which a tower can stand.</summary>
    public MapCell FindGround() => Field.GetBuildArea(Player).First(cell =>
        !Field.HasEntity(cell) && !Field.IsObstacle(cell) && Get<EnergyController>().FindConnectNodes(Map.CellToWorld2D(cell), Player).Any());

    public CardDrag.StateEnum State(int slot) => Game.See($"cards/{slot}").Get<CardDrag>()!.State;

    public Vector2 Pixel(MapCell cell) => Get<World>().MainCamera!.ToPixels(Map.CellToWorld(cell, 0));
    public Vector2 Pixel(int slot) => Game.App.Screen.ToPixels(Game.See($"cards/{slot}").Rect.Position);

    /// <summary>Each place holds the card that the server has there.</summary>
    public void AssertMirrorsServer() =>
        Assert.Equal(Game.Match()!.Seats.Single().Side.Hand.Cards, Enumerable.Range(0, 4).Select(slot => Held(slot).Id.Value));

    /// <summary>Nothing is left of a drag, and the place shows the card that it holds.</summary>
    public void AssertAtRest(int slot)
    {
        Assert.Equal((CardDrag.StateEnum.Idle, false, default), (State(slot), Deck.IsLocked, Get<GameController>().DragCard));
        Assert.Equal(Held(slot), Game.See($"cards/{slot}").Get<GameCardView>()!.CurrentCard);
        Assert.True(Game.See($"cards/{slot}/container").IsLive);
        Assert.Empty(Helper.FindSceneObject("attack_radii", create: true)!.Children);
    }
}
