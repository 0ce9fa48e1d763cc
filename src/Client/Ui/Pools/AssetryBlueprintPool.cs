/*
 * Lends instances of the one template that Key names, taking a kept one before making another. The
 * overloads with a token and the interface's methods only wrap the synchronous ones, so their
 * tasks are complete on return. An instance must be given back once: a second Despawn would stack
 * it twice and lend it to two users.
 */
using Engine;

namespace Halden.Ui.Pools;

/// <summary>Keeps the rows of closed lists for the next one. They can have been destroyed with their list meanwhile.</summary>
public abstract class AssetryBlueprintPool<T>(Scope container) : IPoolAsync<T> where T : Component
{
    readonly Stack<T> inactives = [];

    protected abstract string Key { get; }

    public T Spawn(SceneObject? parent)
    {
        while (inactives.TryPop(out var instance))
        {
            // Destroyed instances are dropped, and the search goes on until one exists or the
            // stack is empty.
            if (!instance.Exists()) continue;
            // Moved while still inactive, so that it becomes active under its new parent.
            instance.Object.MoveTo(parent);
            instance.Object.Active = true;
            return instance;
        }
        return Assetry.InstantiateSync<T>(Key, parent, container);
    }

    public Task<T> Spawn(CancellationToken token) => Spawn(parent: null, token);

    public Task<T> Spawn(SceneObject? parent, CancellationToken token) =>
        token.IsCancellationRequested ? Task.FromCanceled<T>(token) : Task.FromResult(Spawn(parent));

    /// <summary>An object that can't be filled goes back to the pool at once.</summary>
    protected async Task<T> Spawn(SceneObject? parent, Func<T, Task> fill)
    {
        var instance = Spawn(parent);
        try
        {
            await fill(instance);
            return instance;
        }
        catch
        {
            // Despawn is virtual, so a subclass's own clean-up runs here too before the failure
            // goes on to the caller.
            Despawn(instance);
            throw;
        }
    }

    public virtual void Despawn(T instance)
    {
        // It stays under its old parent until the next Spawn moves it.
        instance.Object.Active = false;
        inactives.Push(instance);
    }

    public void Clear()
    {
        while (inactives.TryPop(out var instance)) instance.Object.Destroy();
    }

    ValueTask<T> IPoolAsync<T>.Spawn() => new(Spawn(parent: null));

    Task IPoolAsync<T>.Despawn(T instance)
    {
        Despawn(instance);
        return Task.CompletedTask;
    }
}
