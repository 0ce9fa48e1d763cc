/*
 * Keeps a stack of idle instances for each template and notes the template of each one lent, so
 * that Despawn needs the instance alone. Spawn moves an instance from inactives to actives, and
 * Despawn moves it back.
 */
using Engine;

namespace Halden.Ui.Pools;

/// <summary>Keeps what is no longer shown and hands it out again, for each template.</summary>
public abstract class BaseBlueprintPool<T>(Scope container) where T : Component
{
    readonly Dictionary<T, string> actives = [];
    readonly Dictionary<string, Stack<T>> inactives = [];

    /// <summary>Where new ones are made.</summary>
    protected abstract SceneObject? Parent { get; }

    public T Spawn(string template)
    {
        // The instance given back last is lent first; Make is called only when the template's
        // stack is empty.
        if (!StackOf(template).TryPop(out var instance)) instance = Make(container, template);
        instance.Object.Active = true;
        actives.Add(instance, template);
        return instance;
    }

    public void Despawn(T instance)
    {
        // Refuses a foreign instance, and one given back already, so none can lie in a stack
        // twice.
        if (!actives.Remove(instance, out string? template)) throw new ArgumentException($"{instance} isn't a part of pool");
        instance.Object.Active = false;
        StackOf(template).Push(instance);
    }

    /// <summary>Destroys what nobody uses.</summary>
    public void Clear()
    {
        // Lent instances stay in actives and can still be given back afterwards, into a new stack.
        foreach (var instance in inactives.Values.SelectMany(stack => stack)) instance.Object.Destroy();
        inactives.Clear();
    }

    protected virtual T Make(Scope container, string template) => Assetry.InstantiateSync<T>(template, Parent, container);

    Stack<T> StackOf(string template)
    {
        if (!inactives.ContainsKey(template)) inactives[template] = [];
        return inactives[template];
    }
}
