using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>What a provider offers beside signing in.</summary>
public abstract class ProviderController(ISocialProviderInner provider)
{
    public bool IsInitted { get; private set; }
    public ISocialProviderInner Provider { get; } = provider;

    public virtual void Init()
    {
        IsInitted = true;
        Log.Trace($"{GetType().Name}.Init()");
    }

    public virtual void UnInit() => IsInitted = false;
}
