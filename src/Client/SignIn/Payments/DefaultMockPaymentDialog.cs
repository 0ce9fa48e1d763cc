using Engine;
using Halden.Ui;
using Quillfen.Kinlay.Payments;

namespace Halden.SignIn.Payments;

/// <summary>Asks on the screen how a purchase shall end. An answer can be kept until the program ends.</summary>
public sealed class DefaultMockPaymentDialog : BasePresenter<DefaultMockPaymentDialogWindow>, IMockPaymentDialog, IDefaultBindGlobal
{
    Action<MockPaymentDialogResult> callback = _ => { };
    MockPaymentDialogResult? savedResult;

    public override UILayerEnum Layer => UILayerEnum.Oops;
    protected override string Key => "mock_payment_dialog";

    public void ShowDialog(Action<MockPaymentDialogResult> callback)
    {
        if (savedResult is { } answer)
        {
            callback(answer);
            return;
        }
        this.callback = callback;
        LoadAndShowWindow(this.GetDisposeToken()).Forget();
    }

    protected override void OnShow() => view!.OnClosed += Answer;
    protected override void OnHide() => view!.OnClosed -= Answer;

    void Answer(MockPaymentDialogResult result, bool shouldSaveTillClose)
    {
        if (shouldSaveTillClose) savedResult = result;
        CloseWindow();
        callback(result);
    }
}
