namespace Quillfen.Kinlay.Payments;

/// <summary>After how many seconds the store is asked again for unfinished purchases.</summary>
public sealed class MobilePaymentTimeSettings
{
    /// <summary>Used in turn; the last one repeats.</summary>
    public float[] UpdateAfterServerResponseErrors { get; set; } = [2, 5, 9, 15, 30];
    public float UpdateAfterAuthorize { get; set; } = 3;
    /// <summary>Only while the store owes the report of a purchase.</summary>
    public float UpdateAfterOnResumed { get; set; } = 10;
}
