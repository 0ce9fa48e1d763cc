using Quillfen.Kinlay.Common.Utils;

namespace Quillfen.Kinlay.Providers;

/// <summary>A provider's bridge to the sign-in of its platform; each provider knows its own.</summary>
public interface IProviderGateway;

/// <summary>For providers that need no bridge. Those of a hosting page would act here.</summary>
public class GatewayController : IProviderGateway
{
    /// <param name="provider">Of use only to a gateway that acts for it.</param>
    public GatewayController(ISocialProviderInner? provider = null) { }

    public IJSBridge? JS { get; protected set; }

    public virtual void ExitFullScreen() { }
    public virtual void Destroy() { }
}
