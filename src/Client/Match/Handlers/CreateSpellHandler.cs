/*
 * Casts the spell that the server names at the given place, for the given player and level.
 */
using Engine;
using Halden.Combat.Registry;
using Halden.Data.Cards;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class CreateSpellHandler : BaseHandler<OnCastSpellCommand>
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly ManaController manaController = null!;
    [ZInject] readonly SpellFactory spellFactory = null!;

    protected override void OnCommandReceived(OnCastSpellCommand command)
    {
        if (cardService.GetCardSync(command.sourceId) is SpellModel spell) spellFactory.SpawnLocal(spell, command.Position, command.playerId, command.level);
        else EngineConsole.LogError($"Source id '{command.sourceId}' not found");
        // Stands outside the else, so the mana follows the server even if the spell is unknown. A
        // negative amount carries no mana and is skipped.
        if (command.CurrentMana >= 0) manaController.SetManaAmount(command.playerId, command.CurrentMana);
    }
}
