/*
 * Replays one side's view of a server battle on the client. SpawnStartTowers comes first: it
 * builds the towers that already stand and raises OnGameStarted, for which PreparedMatch.Begin
 * must have set the current game. After that, Deliver passes on each message taken from the feed,
 * through the same method that handles network commands.
 */
using System.Reflection;
using Engine;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Net;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Server.Combat;

namespace Game.Scenes;

/// <summary>Hands the messages of a player's feed to the client, as if they had come over the network.</summary>
sealed class FeedPlayback(Scope battle)
{
    static readonly DataParser parser = new();
    readonly QvCommandServer commandServer = battle.Get<QvCommandServer>();

    /// <summary>The towers that stand there from the start.</summary>
    public void SpawnStartTowers(Battle fight, PlayerFeed feed)
    {
        foreach (var tower in fight.Towers)
        {
            var card = battle.Get<CardService>().GetTower(new(tower.Stats.Id));
            // The feed turns the tower's first cell and size into the anchor for its own side, and
            // the map turns that into a position.
            var cell = Map.GetPosition(feed.Anchor(tower.Cells[0], tower.Stats.Size));
            battle.Get<TowerFactory>().SpawnLocal(new(card, cell, tower.PlayerId)
            {
                EntityId = tower.EntityId,
                ParentId = tower.ParentId,
                Level = tower.Stats.Level,
                IsNexus = tower.Stats.IsNexus,
            }, isActive: tower.IsActive);
        }
        battle.Get<EventDispatcher>().Trigger(new OnGameStarted(battle.Get<GameService>().CurrentGame!.Level!, PreparedMatch.Player));
    }

    /// <summary>
    /// The cmd_id is read from the CommandDataAttribute of the message's runtime type, so that type
    /// must carry it.
    /// </summary>
    public void Deliver(IData message) => commandServer.OnReceivedMessageFromServer(new()
    {
        cmd_id = message.GetType().GetCustomAttribute<CommandDataAttribute>()!.Name,
        args = parser.SerializeNested(message),
    });
}
