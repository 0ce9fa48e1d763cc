using Engine;
using Quillfen.Stratum.Logging;

namespace Halden.Ui.Pools;

/// <summary>Makes one more of a template for each call.</summary>
public abstract class BaseFactory<T>(Scope container) where T : Component
{
    protected abstract string BlueprintRef { get; }

    public T Create(SceneObject parent) => Assetry.InstantiateSync<T>(BlueprintRef, parent, container);

    /// <summary>None, after a line in the log, when the template is something else.</summary>
    public Task<T?> Create(SceneObject parent, CancellationToken token)
    {
        if (token.IsCancellationRequested) return Task.FromCanceled<T?>(token);
        var made = Assetry.TryInstantiate<T>(BlueprintRef, parent, container);
        if (made == null) EngineConsole.LogError($"Blueprint '{BlueprintRef}' hasn't {typeof(T).Name} component");
        return Task.FromResult(made);
    }
}
