using Quillfen.Kinlay.Providers;

namespace Quillfen.Kinlay.Sdk;

/// <summary>Acts for the game on the account that is signed in.</summary>
public abstract class SDKController(IKinlaySDKInner sdk)
{
    protected IKinlaySDKInner SDK { get; } = sdk;
    protected ISocialProviderInner? Provider => SDK.Provider as ISocialProviderInner;
}
