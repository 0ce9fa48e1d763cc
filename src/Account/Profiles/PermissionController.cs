using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Profiles;

/// <summary>What the player has allowed the game to do with the account; NONE when nobody can be asked.</summary>
public sealed class PermissionController(IKinlaySDKInner sdk) : SDKController(sdk)
{
    public bool Supported(Permission permissions) => Provider?.Permission?.Supported(permissions) ?? false;

    public void Has(Action<Permission>? callback)
    {
        if (CanAsk("'Has' is")) Provider!.Permission!.Has(callback);
        else callback?.Invoke(Permission.NONE);
    }

    public void Request(Permission permissions, Action<Permission>? callback)
    {
        if (CanAsk("request is")) Provider!.Permission!.Request(permissions, callback);
        else callback?.Invoke(Permission.NONE);
    }

    bool CanAsk(string what)
    {
        if (SDK.Features?.Permissions.Supported == true) return Provider?.Permission != null;
        Log.Trace($"Permissions {what} not supported for current provider");
        return false;
    }
}
