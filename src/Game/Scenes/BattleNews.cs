/*
 * Brings a server battle that runs in this process into the client. TellBeginning puts the
 * standing towers on the map through the client's tower factory and then raises OnGameStarted; it
 * reads CurrentGame, so the game and its level must be set before. Tell wraps one message as a
 * command and gives it to the command server's network entry point.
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

/// <summary>Tells the client what the server's battle says, as if it had come over the network.</summary>
sealed class BattleNews(Scope battle)
{
    static readonly DataParser parser = new();
    readonly QvCommandServer commandServer = battle.Get<QvCommandServer>();

    /// <summary>The towers that stand there from the start.</summary>
    public void TellBeginning(Battle fight, PlayerFeed view)
    {
        foreach (var tower in fight.Sides.SelectMany(side => side.Towers).Concat(fight.NeutralTowers))
            battle.Get<TowerFactory>().SpawnLocal(new(battle.Get<CardService>().GetTower(new(tower.Kind.Id)), Map.GetPosition(view.Anchor(tower.Cells[0], tower.Kind.Size)), tower.PlayerId)
            {
                EntityId = tower.EntityId,
                ParentId = tower.ParentId,
                Level = tower.Kind.Level,
                IsNexus = tower.Kind.IsNexus,
            }, isActive: tower.IsActive);
        battle.Get<EventDispatcher>().Trigger(new OnGameStarted(battle.Get<GameService>().CurrentGame!.Level!, PreparedMatch.Player));
    }

    /// <summary>
    /// The type of the message must carry CommandDataAttribute, because its Name becomes the cmd_id
    /// beside the serialized arguments.
    /// </summary>
    public void Tell(IData message) => commandServer.OnReceivedMessageFromServer(new()
    {
        cmd_id = message.GetType().GetCustomAttribute<CommandDataAttribute>()!.Name,
        args = parser.SerializeNested(message),
    });
}
