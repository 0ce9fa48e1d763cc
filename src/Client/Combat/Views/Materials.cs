using Engine;

namespace Halden.Combat.Views;

public static class Materials
{
    public static readonly Material Built = new(Matter.Solid), Planned = new(Matter.Ghost, Alpha: .65f), Frozen = new(Frost: 1);
    /// <summary>What is invisible, for its owner and for the opponent.</summary>
    public static readonly Material Veiled = new(Matter.Ghost, Alpha: .5f), Unseen = new(Matter.Ghost, Alpha: .08f);
}
