using System.Globalization;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Backend;

/// <summary>Sells in a store whose product ids consist of the price.</summary>
public sealed class MarloYandexPaymentProvider<TUser, TProduct, TProductItem>(
    IMarloServerData<TUser, TProduct, TProductItem> data, IKinlaySDK kinlay, IMarloHttpConnection http)
    : MarloPaymentProvider<TUser, TProduct, TProductItem>(data, kinlay, http)
    where TUser : MarloUser where TProduct : MarloPaymentProduct<TProductItem> where TProductItem : MarloPaymentItem, new()
{
    protected override void ComposePaymentRequest(TProductItem item, PaymentRequest request) =>
        request.ProductId = string.Create(CultureInfo.InvariantCulture, $"RUB_{item.Price}");
}
