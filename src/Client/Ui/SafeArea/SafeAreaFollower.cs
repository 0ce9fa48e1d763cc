using Engine;
using Quillfen.Stratum.Events;

namespace Halden.Ui.SafeArea;

/// <summary>Places itself anew whenever the safe area has changed, and when it is shown.</summary>
public abstract class SafeAreaFollower : Component
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] protected readonly UISafeAreaController safeAreaController = null!;

    protected abstract void Apply();

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnSafeAreaChanged>(Apply);
        Apply();
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnSafeAreaChanged>(Apply);
}
