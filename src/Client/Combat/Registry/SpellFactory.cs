using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Match;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Registry;

/// <summary>Casts spells, through the server while the match runs.</summary>
public sealed class SpellFactory(Scope container)
{
    [ZInject] readonly EntityController entityController = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;

    // The server counts the spells as well, and names them as the parents of the units that they send.
    EntityId count;

    /// <summary>None when the server refuses.</summary>
    public async Task<Spell?> Spawn(SpellModel model, MapCell position, PlayerId playerId, int level = TowerFactory.OwnLevel)
    {
        if (!gameController.IsGameRunning)
        {
            if (level == TowerFactory.OwnLevel) level = userCardsController.GetCardLevel(model.Id);
            return SpawnLocal(model, position, playerId, level);
        }
        return await Wait(model.Id, playerId, MakeRequest(model, position, playerId)) as Spell;
    }

    /// <summary>Sends the request and waits for its spell. None when the server refuses, or when the wait is withdrawn.</summary>
    public async Task<IEntity?> Wait(CardId sourceId, PlayerId playerId, IData request)
    {
        var (isCommitted, spell) = await entityController.RequestSpell(playerId, request);
        if (!isCommitted) EngineConsole.LogWarning("Failed to cast spell: Transaction failed");
        else if (spell == null) EngineConsole.LogError($"Failed to cast spell {sourceId}");
        return spell;
    }

    public Spell SpawnLocal(SpellModel model, MapCell position, PlayerId playerId, int level)
    {
        var spell = new Spell(model, ++count, playerId, Map.CellToWorld2D(position), level);
        EngineConsole.Log($"Spawn spell {spell.EntityId} ({model}) at {position}");
        container.Fill(spell);
        entityService.AddEntity(spell);
        spell.Cast().Forget();
        return spell;
    }

    IData MakeRequest(SpellModel model, MapCell position, PlayerId playerId)
    {
        if (playerId == gameService.PlayerId) return new CastSpellCommand(position, model.Id);
        if (gameService.GameMode == GameModeEnum.Training) return new TrainingCastSpellCommand(position, model.Id);
        throw new InvalidOperationException("You can't cast an enemy spell! It's doing the server!");
    }
}
