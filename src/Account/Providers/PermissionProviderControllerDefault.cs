using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>Reads what is granted out of the provider's capabilities; nothing can be asked for.</summary>
public sealed class PermissionProviderControllerDefault : PermissionProviderController
{
    public PermissionProviderControllerDefault(ISocialProviderInner provider) : base(provider) =>
        IntMap = new() { [0] = Permission.WALL, [1] = Permission.STREAM, [2] = Permission.EMAIL, [3] = Permission.PHOTO };

    public override void Has(Action<Permission>? callback)
    {
        var features = Provider.Features!;
        var properties = features.Profile.SupportedProperties;
        callback?.Invoke(
            If(features.Wall.Supported, Permission.WALL) | If(features.Stream.Supported, Permission.STREAM) |
            If(properties.HasFlag(UserProperty.EMAIL), Permission.EMAIL) | If(properties.HasFlag(UserProperty.PHOTO), Permission.PHOTO));
    }

    public override void Request(Permission permissions, Action<Permission>? callback) => Has(callback);

    static Permission If(bool granted, Permission permission) => granted ? permission : Permission.NONE;
}
