using System.Numerics;
using Engine;
using Game.Scenes;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Data.Sync;
using Halden.Match;
using Quillfen.Stratum.Events;

namespace Tests;

/// <summary>The client's battlefield in a running match without a server: the test puts towers and units on it.</summary>
sealed class ClientField : IDisposable
{
    readonly HeadlessGame game = new();
    uint lastId = 100_000;

    public ClientField(string map = "playroom") : this(Arena.Cards.Map(map)) { }
    public ClientField(MapData map) => Scope = PreparedField.Enter(game.App, map);

    /// <summary>Nothing but grass.</summary>
    public static MapData Lawn => new() { MapId = "lawn", Size = new(11, 17, 0), Turf = new int[11 * 17], Entities = new int[11 * 17] };

    public Scope Scope { get; }
    public HeadlessGame Game => game;

    public T Get<T>() where T : class => Scope.Get<T>();
    public void Run(double seconds) => game.Run(seconds);
    public T Await<T>(Task<T> task) => game.Await(task);
    public void Dispose() => game.Dispose();

    /// <summary>Puts another file of cards in the place of the one that ships.</summary>
    public void Publish(string name, string json)
    {
        File.WriteAllText(Get<StaticFileController>().GetPath("dict", $"{name}.json"), json);
        game.Await(Get<CardService>().LoadService(default));
    }

    /// <summary>From now on a tower without a path from its nexus loses its energy.</summary>
    public void Start() =>
        Get<EventDispatcher>().Trigger(new OnGameStarted(Get<GameService>().CurrentGame!.Level!, PreparedMatch.Player));

    public ITower Tower(string card, int x, int y, PlayerId owner, bool isActive = true, IEntity? feeder = null)
    {
        var parameters = new TowerParameters(Get<CardService>().GetTower(new(card)), new(x, y), owner)
        {
            EntityId = new(++lastId),
            Level = 1,
            ParentId = feeder?.EntityId ?? default,
            IsNexus = card == "nexus",
        };
        return Get<TowerFactory>().SpawnLocal(parameters, isActive: isActive);
    }

    public IPawn Unit(string id, Vector2 place, PlayerId owner)
    {
        var unit = Get<PawnFactory>().SpawnLocal(new(Get<CardService>().GetPawn(new(id)), new(++lastId), Map.PhysicsWorldToCell(place), owner) { Level = 1 });
        unit.Activate();
        return unit;
    }
}
