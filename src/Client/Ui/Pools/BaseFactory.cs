using Engine;

namespace Halden.Ui.Pools;

/// <summary>Makes one more of a template for each call.</summary>
public abstract class BaseFactory<T>(Scope container) where T : Component
{
    protected abstract string BlueprintRef { get; }

    public T Create(SceneObject parent) => Assetry.InstantiateSync<T>(BlueprintRef, parent, container);
}
