using Engine;
using Halden.Ui.Kit;
using Quillfen.Kinlay.Payments;
using static Halden.Ui.Kit.Pieces;

namespace Halden.SignIn.Payments;

[Template("mock_payment_dialog")]
public sealed class DefaultMockPaymentDialogWindow : Popup
{
    static readonly (string Caption, MockPaymentDialogResult Result)[] answers =
    [
        ("Emulate success", MockPaymentDialogResult.SuccessResponse),
        ("Emulate fail", MockPaymentDialogResult.FailResponse),
        ("Emulate deferred success", MockPaymentDialogResult.SuccessDeferredPurchase),
        ("Emulate deferred fail", MockPaymentDialogResult.FailDeferredPurchase),
        ("Real payment", MockPaymentDialogResult.UseRealPayment),
        ("Cancel", MockPaymentDialogResult.Cancel),
    ];
    readonly Toggle saveToggle = new();

    /// <summary>The answer, and whether it holds for later purchases too.</summary>
    public event Action<MockPaymentDialogResult, bool>? OnClosed;

    protected override Component Content() =>
        Column(24, [
            Titled(Heading("Select payment option")),
            .. answers.Select(Button),
            Row(24, Label("Save result until next launch", 34).Grow(), saveToggle)]);

    Component Button((string Caption, MockPaymentDialogResult Result) answer)
    {
        var key = new KitButton(Tone.Slate, answer.Caption, 40);
        key.Clicked += () => OnClosed?.Invoke(answer.Result, saveToggle.IsOn);
        return key.Height(110);
    }
}
