using Quillfen.Kinlay.Payments;

namespace Quillfen.Kinlay.Backend;

public static class MarloPaymentExtensions
{
    /// <summary>True for an item also while no store is there to ask.</summary>
    public static bool IsAvailableToPurchase(this MarloPaymentItem? item)
    {
        if (item == null) return false;
        return item.SKUInfo is not { productId.Length: > 0 } info
            || MarloHelper.Instance?.Kinlay.Payment is not IMobilePaymentProvider store
            || store.IsProductAvailableToPurchase(info.productId);
    }
}
