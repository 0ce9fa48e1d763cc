/*
 * Sets the local player's mana to the server's amount and reports what changed it.
 */
using Engine;
using Halden.Match.Commands;
using Quillfen.Stratum.Events;

namespace Halden.Match.Handlers;

public sealed class ChangeManaHandler : BaseHandler<OnChangeManaCommand>
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly ManaController manaController = null!;

    protected override void OnCommandReceived(OnChangeManaCommand command)
    {
        manaController.SetManaAmount(gameService.PlayerId, command.manaCount);
        // One event for each source, sent after the new amount has been handed over; without
        // sources the amount alone changes.
        foreach (var (source, delta) in command.Sources) eventDispatcher.Trigger(new OnSourceChangeMana(source, delta));
    }
}
