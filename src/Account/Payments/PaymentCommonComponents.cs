using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Payments;

/// <summary>What payment providers share with the library. It is completed while they hold it: never copy it.</summary>
public sealed class PaymentCommonComponents
{
    public IProviderGateway? Gateway { get; set; }
    public PlatformConfig? PlatformConfig { get; set; } = new();
    public ApiRequestSession ApiSession { get; set; } = new();
    public ApplicationConfig ApplicationConfig { get; set; } = new();
    public bool ShouldUseOldPayment { get; set; }
    public IRequestResponseManager? HttpManager { get; set; }
}
