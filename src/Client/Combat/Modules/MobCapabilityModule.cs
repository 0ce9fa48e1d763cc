/*
 * Raises the unit limit of whoever owns the tower. At each change of owner it takes back from the
 * old player what given records, then grants the amount to the new one and records that in turn. A
 * bubble shows the change if the local player has lost or gained by it.
 */
using Engine;
using Halden.Art;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;
using Halden.Match.Bubbles;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Lets the player who captures the tower have more units, for as long as he holds it.</summary>
public sealed class MobCapabilityModule : BaseModule
{
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;

    /// <summary>What the present owner got.</summary>
    int given;

    [DataName("amount")] public int MobCapacityAmount { get; init; } = 5;

    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner)
    {
        // Must run before given is overwritten, since the old owner loses what that field still
        // holds.
        int taken = RemoveCap(oldPlayerId);
        given = Change(Parent.PlayerId, MobCapacityAmount);
        if (Parent.PlayerId == oldPlayerId) return;
        if (oldPlayerId == gameService.PlayerId) CreateEffectCapability(taken);
        else if (Parent.PlayerId == gameService.PlayerId) CreateEffectCapability(given);
    }

    int RemoveCap(PlayerId playerId) => Change(playerId, -given);

    /// <returns>The amount; 0 for a player who has no limit.</returns>
    int Change(PlayerId playerId, int amount)
    {
        // Also fails for an unknown player or a negative capacity; the 0 then leaves nothing to
        // take back later.
        if (playerId == Constants.noPlayer || gameService.GetPlayer(playerId) is not { MobCapacity: >= 0 and var capacity }) return 0;
        if (amount != 0) gameController.SetMobCapacity(playerId, Math.Max(0, capacity + amount));
        return amount;
    }

    void CreateEffectCapability(int change)
    {
        if (change == 0) return;
        bubbleFactory.CreateResourceChangeEffect(Parent, Parent.GetPoint(Heights.Effect), change, ChangeResourceEnum.Capability).Forget();
    }
}
