/*
 * Brings an entity's health to the absolute value that the server sends, by way of its difference
 * from the local health.
 */
using Engine;
using Halden.Combat.Modules;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

/// <summary>Health that falls is damage; health that rises is shown by whoever heals.</summary>
public sealed class ChangeEntityHealthHandler : EntityHandler<OnEntityChangeHealthCommand>
{
    [ZInject] readonly NetworkEventsStorage networkEventsStorage = null!;

    protected override void OnCommandReceived(OnEntityChangeHealthCommand command)
    {
        if (entityService.Find(command.entityId) is not { } entity) return;
        // The source may be null from here on: it is wanted for the display, and the health has to
        // change without it too.
        var source = entityService.GetEntity(command.sourceEntityId);
        if (source == null) EngineConsole.Log($"Source entity {command.sourceEntityId} not found");
        if (entity.GetCardModule<IVictim>("a victim") is not { } victim) return;
        // TakeDamage gets the loss, not the new value: 100 health and an absolute of 70 give 30.
        // Equal values do nothing.
        if (!victim.IsAlive) EngineConsole.LogError($"Can't set health: Entity {entity.EntityId} already dead");
        else if (command.absolute < victim.Health) victim.TakeDamage(source, victim.Health - command.absolute);
        else if (command.absolute > victim.Health)
        {
            // Kept until an effect asks for it with the healer's id through PopHeal.
            networkEventsStorage.AddHealEvent(new(source, entity));
            victim.Health = command.absolute;
        }
    }
}
