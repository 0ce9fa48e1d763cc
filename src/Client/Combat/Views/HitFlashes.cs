/*
 * Makes the view of a damaged entity flash on each OnDamageTaken between Initialize and Dispose;
 * an entity without a transform or EntityBehaviour is passed over.
 */
using Engine;
using Halden.Combat.Modules;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Views;

/// <summary>Whoever is hit flashes.</summary>
public sealed class HitFlashes(EventDispatcher eventDispatcher) : IInitializable, IDisposable
{
    public void Initialize() => eventDispatcher.Subscribe<OnDamageTaken>(OnDamageTaken);
    public void Dispose() => eventDispatcher.Unsubscribe<OnDamageTaken>(OnDamageTaken);

    static void OnDamageTaken(OnDamageTaken hit) => hit.Entity.GetTransform()?.Get<EntityBehaviour>()?.Flash();
}
