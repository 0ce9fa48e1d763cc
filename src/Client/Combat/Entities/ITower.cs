using Halden.Combat.Maps;
using Halden.Common;

namespace Halden.Combat.Entities;

public interface ITower : ITowerOrPawn, IObstacle
{
    /// <param name="owner">What captured it; null when it is nobody's again.</param>
    void ChangeOwner(PlayerId playerId, IEntity? owner);
}
