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
        Change(oldPlayerId, -given);
        given = Change(Parent.PlayerId, MobCapacityAmount);
    }

    int Change(PlayerId playerId, int amount)
    {
        if (amount == 0 || playerId == Constants.noPlayer || gameService.GetPlayer(playerId) is not { MobCapacity: >= 0 and var capacity }) return 0;
        gameController.SetMobCapacity(playerId, Math.Max(0, capacity + amount));
        if (playerId == gameService.PlayerId)
        {
            var point = Parent.GetPoint(Heights.Effect);
            bubbleFactory.CreateResourceChangeEffect(Parent, point, amount, ChangeResourceEnum.Capability).Forget();
        }
        return amount;
    }
}
