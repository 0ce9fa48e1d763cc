namespace Quillfen.Kinlay.Payments;

/// <summary>How the store shall answer, as a developer wants it.</summary>
public enum MockPaymentDialogResult
{
    SuccessResponse = 0,
    FailResponse = 1,
    SuccessDeferredPurchase = 2,
    FailDeferredPurchase = 3,
    UseRealPayment = 4,
    Cancel = 5,
}

/// <summary>Asks the developer before each purchase.</summary>
public interface IMockPaymentDialog
{
    void ShowDialog(Action<MockPaymentDialogResult> callback);
}

/// <summary>Gives the same answer each time, without a question.</summary>
public sealed class MockPaymentDialog(MockPaymentDialogResult answer) : IMockPaymentDialog
{
    public static MockPaymentDialog Success => new(MockPaymentDialogResult.SuccessResponse);
    public static MockPaymentDialog Fail => new(MockPaymentDialogResult.FailResponse);
    public static MockPaymentDialog RealPayment => new(MockPaymentDialogResult.UseRealPayment);

    public void ShowDialog(Action<MockPaymentDialogResult> callback) => callback(answer);
}
