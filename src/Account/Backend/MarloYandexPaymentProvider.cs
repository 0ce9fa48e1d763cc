using System.Globalization;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Backend;

/// <summary>There the price names the product.</summary>
public sealed class MarloYandexPaymentProvider(IMarloServerData data, IKinlaySDK kinlay, MarloHttpConnection http) : MarloPaymentProvider(data, kinlay, http)
{
    protected override void ComposePaymentRequest(MarloPaymentItem item, PaymentRequest request) =>
        request.ProductId = string.Create(CultureInfo.InvariantCulture, $"RUB_{item.Price}");
}
