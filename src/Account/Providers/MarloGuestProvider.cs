using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers;

/// <summary>A guest whom the account service names in the session: there is nothing left to log in.</summary>
public sealed class MarloGuestProvider : Provider
{
    public MarloGuestProvider(Factory factory) : base(factory, ProviderType.Guest)
    {
        Layout = new(this);
        Permission = new PermissionProviderControllerDefault(this);
    }

    protected override async MarloTask<InitAndLoginResult> DoInit(
        Platform platform, JObject? applicationData, InitAndLoginParams initParams) => InitAndLoginResult.SuccessResult();
    protected override MarloTask<InitAndLoginResult> DoLogin(InitAndLoginResult initResult, CancellationToken token) => throw new NotImplementedException();
}

public sealed class MarloGuestProviderFactory(Factory factory) : IProviderFactory, IPaymentProviderFactory
{
    public IProviderGateway? CreateGateway(ProviderCommonComponents? common) => null;
    public ISocialProviderInner CreateProvider() => new MarloGuestProvider(factory);
    public InitAndLoginParams CreateInitParams(LoginType loginType) => new DummyInitAndLoginParams(ProviderType.MarloGuest, loginType);
    public IPaymentProviderInner? CreatePaymentProvider(PaymentCommonComponents paymentCommonComponents) => null;
}
