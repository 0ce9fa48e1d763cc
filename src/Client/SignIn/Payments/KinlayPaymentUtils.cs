using Quillfen.Kinlay.Backend;

namespace Halden.SignIn.Payments;

public static class KinlayPaymentUtils
{
    /// <summary>The product's item that the store knows by this id, if any.</summary>
    public static MarloPaymentItem? GetItemByProductId(MarloPaymentProduct<MarloPaymentItem>? product, string productId) =>
        product?.Items?.Find(item => item.SKUInfo?.productId == productId);
}
