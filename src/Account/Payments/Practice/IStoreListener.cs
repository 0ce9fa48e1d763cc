namespace Quillfen.Kinlay.Payments.Practice;

/// <summary>Whom the purchase package calls back, on the main thread.</summary>
public interface IStoreListener
{
    void OnInitializeFailed(PracticeOutcome reason);
    PurchaseProcessingResult ProcessPurchase(StoreProduct product);
    void OnPurchaseFailed(StoreProduct product, PracticeOutcome reason);
    void OnInitialized();
}

public enum PurchaseProcessingResult
{
    Complete,
    /// <summary>The purchase stays open until it is confirmed.</summary>
    Pending,
}
