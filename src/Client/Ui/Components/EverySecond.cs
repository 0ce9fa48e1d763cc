using Engine;

namespace Halden.Ui.Components;

/// <summary>Refreshes a countdown in its first frame, and then once in a second of game time.</summary>
public sealed class EverySecond(Action refresh) : Component, ITickable
{
    double next;

    public void Tick()
    {
        double now = Loop.Current.Clock.Scaled;
        if (now < next) return;
        next = now + 1;
        refresh();
    }
}
