/*
 * Draws one card id at random from a list and, as a separate step, applies a buffer to an entity.
 * SpawnEffect activates the buffer with the entity as both source and target and passes Give as
 * callback, which builds a buff and announces it with OnBuff.
 */
using Halden.App;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Services;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Buffer = Halden.Combat.Buffs.Buffer;

namespace Halden.Combat.Modules;

/// <summary>Lets a card stand for any of several towers.</summary>
public sealed class RandomTowerModule : BaseModule
{
    [DataName("buffer")] public Buffer Buffer { get; init; } = new();
    [DataName("card_ids")] public CardId[] TowerIds { get; init; } = [];

    /// <summary>The server draws the same one.</summary>
    public CardId GetRandomCard() => TowerIds[RandomService.Range(0, TowerIds.Length, usePool: true)];

    public Task SpawnEffect(IEntity entity, CancellationToken token) =>
        TheGame.GetClass<BufferFactory>().Create(Buffer).Activate(0, entity, entity, Give, token);

    static void Give(Buffer.BuffResult chosen)
    {
        // A result without a target takes its place from its source.
        var buff = TheGame.GetClass<BuffFactory>().Create(chosen, (chosen.Target ?? chosen.Source).GetLastPosition());
        TheGame.GetClass<EventDispatcher>().Trigger(new OnBuff(buff));
    }
}
