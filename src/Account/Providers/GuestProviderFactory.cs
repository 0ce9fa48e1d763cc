using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Providers;

public sealed class GuestProviderFactory(Factory factory) : IProviderFactory
{
    public IProviderGateway CreateGateway(ProviderCommonComponents? common) => new GatewayController();
    public ISocialProviderInner CreateProvider() => new GuestProvider(factory);
    public InitAndLoginParams CreateInitParams(LoginType loginType) => new GuestProviderInitAndLoginParams("guest_name");
}
