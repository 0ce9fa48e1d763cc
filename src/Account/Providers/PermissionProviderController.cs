using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>Knows which permissions a provider can grant and by which names or numbers it calls them.</summary>
public abstract class PermissionProviderController(ISocialProviderInner provider) : ProviderController(provider)
{
    Permission supported;

    protected Dictionary<string, Permission>? StringMap { get; init; }
    protected Dictionary<int, Permission>? IntMap { get; init; }

    public override void Init()
    {
        base.Init();
        if (StringMap == null && IntMap == null) Log.Warning($"{GetType().Name}.Init() Nor StringMap neither IntMap is set");
        supported = (StringMap?.Values ?? IntMap?.Values ?? Enumerable.Empty<Permission>()).Aggregate(Permission.NONE, (all, one) => all | one);
    }

    public abstract void Has(Action<Permission>? callback);
    public abstract void Request(Permission permissions, Action<Permission>? callback);

    public bool Supported(Permission permissions) => (permissions & supported) == permissions;

    public IEnumerable<string>? EncodeStringPermissions(Permission permissions) =>
        StringMap == null ? []
        : permissions == Permission.NONE ? null
        : StringMap.Where(entry => (entry.Value & permissions) == entry.Value).Select(entry => entry.Key);

    public Permission DecodeStringPermissions(IEnumerable<string> names) =>
        names.Aggregate(Permission.NONE, (all, name) => all | (StringMap?.GetValueOrDefault(name) ?? Permission.NONE));
}

/// <summary>Grants nothing.</summary>
public abstract class EmptyPermissionController : PermissionProviderController
{
    protected EmptyPermissionController(ISocialProviderInner provider) : base(provider) => StringMap = [];

    public override void Has(Action<Permission>? callback) => callback?.Invoke(Permission.NONE);
    public override void Request(Permission permissions, Action<Permission>? callback) => Has(callback);
}

public sealed class GuestPermissionController(ISocialProviderInner provider) : EmptyPermissionController(provider);
public sealed class GooglePlayGameServicesPermissionController(ISocialProviderInner provider) : EmptyPermissionController(provider);
public sealed class FakePermissionController(ISocialProviderInner provider) : EmptyPermissionController(provider);
