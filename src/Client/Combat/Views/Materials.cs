using Engine;

namespace Halden.Combat.Views;

public static class Materials
{
    public static readonly Material Built = new(), Planned = new(Matter.Ghost, Alpha: .65f), Frozen = new(Frost: 1);
}
