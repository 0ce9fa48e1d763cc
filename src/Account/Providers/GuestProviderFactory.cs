using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

public sealed class GuestProviderFactory : IProviderFactory
{
    public IProviderGateway CreateGateway(ProviderCommonComponents? common) => new GatewayController();
    public ISocialProviderInner CreateProvider() => new GuestProvider();
    public InitAndLoginParams CreateInitParams(LoginType loginType) => new GuestProviderInitAndLoginParams("guest_name");
}
