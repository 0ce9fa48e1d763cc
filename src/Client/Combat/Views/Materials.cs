using Engine;

namespace Halden.Combat.Views;

public static class Materials
{
    public static readonly Material Built = new(Matter.Solid), Planned = new(Matter.Ghost, Alpha: .65f), Frozen = new(Frost: 1);
}
