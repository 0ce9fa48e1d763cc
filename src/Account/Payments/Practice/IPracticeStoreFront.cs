namespace Quillfen.Kinlay.Payments.Practice;

/// <summary>What the player sees of the practice store.</summary>
public interface IPracticeStoreFront
{
    /// <summary>The ids of all that is for sale.</summary>
    IReadOnlyCollection<string> ProductIds { get; }

    /// <summary>Asks how the player wants to pay: paid, deferred or cancelled. It always answers.</summary>
    Task<PracticeOutcome> Ask(PracticeProduct product);

    /// <summary>Tells the player why the product is not sold to him.</summary>
    void Explain(PracticeProduct product, PracticeOutcome refusal);
}

/// <summary>How a wish to buy ends.</summary>
public enum PracticeOutcome
{
    Paid,
    Deferred,
    UserCancelled,
    /// <summary>The last purchase of this product is not confirmed yet.</summary>
    DuplicateTransaction,
    ProductUnavailable,
    /// <summary>The purchase could not be written down, so it was not made.</summary>
    PurchasingUnavailable,
}
