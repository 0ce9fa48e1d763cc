using Engine;
using Halden.Ui;
using Quillfen.Kinlay.Payments;

namespace Halden.SignIn.Payments;

/// <summary>Asks on the screen how a purchase shall end. An answer can be kept until the program ends.</summary>
public sealed class DefaultMockPaymentDialog : IMockPaymentDialog, IDefaultBindGlobal
{
    [ZInject] readonly PlatformWindows platformWindows = null!;

    MockPaymentDialogResult? savedResult;

    public void ShowDialog(Action<MockPaymentDialogResult> callback)
    {
        if (savedResult is { } saved)
        {
            callback(saved);
            return;
        }
        var window = platformWindows.Open<DefaultMockPaymentDialogWindow>("mock_payment_dialog").Named("MockPaymentDialog");
        window.OnClosed += answer =>
        {
            if (answer.ShouldSaveTillClose) savedResult = answer.Result;
            callback(answer.Result);
        };
    }
}
