namespace Halden.Ui.Pools;

/// <summary>Lends objects that may have to be loaded first. One that is at hand costs no task.</summary>
public interface IPoolAsync<T>
{
    ValueTask<T> Spawn();
    Task Despawn(T instance);
    void Clear();
}
