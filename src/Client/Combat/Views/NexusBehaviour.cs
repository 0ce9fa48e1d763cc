/*
 * Listens to OnNexusStateChanged while enabled and passes the state on to the figure as its
 * damage, with a sound for the stages in between.
 */
using Engine;
using Halden.Art;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Services.Audio;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Views;

/// <summary>Shows on a nexus how much of it is left.</summary>
public sealed class NexusBehaviour(FigureView figureView) : Component
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    protected override void Enabled() => eventDispatcher.Subscribe<OnNexusStateChanged>(OnNexusStateChanged);
    protected override void Disabled() => eventDispatcher.Unsubscribe<OnNexusStateChanged>(OnNexusStateChanged);

    void OnNexusStateChanged(OnNexusStateChanged change)
    {
        // The event reaches the view of each nexus, so the id picks out the one on this object.
        if (change.Entity.EntityId == Object.Get<EntityBehaviour>()!.EntityId) SetNexusState(change.NexusState);
    }

    void SetNexusState(int state)
    {
        // A repeated state ends here, so its sound isn't played twice.
        if (state == figureView.Damage) return;
        figureView.Damage = state;
        // With maxNexusStates at 3, states 1 and 2 sound; 0 and 3 change the figure silently.
        if (state is > 0 and < Constants.maxNexusStates) audioController.PlaySound(AudioConstant.nexusChangeKey);
    }
}
