/*
 * Brings one question to its window and the pressed button back to the asker. Show stores the
 * question before loading, since OnShow fills the view from it. OnShow and OnHide add and remove
 * the same handler, Answer.
 */
using Engine;

namespace Halden.Ui.NativeDialog;

/// <summary>Shows a dialog that the player cannot leave but by its buttons.</summary>
public sealed class NativeDialogPresenter : BasePresenter<NativeDialogView>, IDefaultBindGlobal
{
    NativeDialogParams? question;

    public override UILayerEnum Layer => UILayerEnum.Oops;
    public override UIFlags Flags => UIFlags.Animation;
    protected override string Key => "native_dialog";

    public Task Show(NativeDialogParams dialog, CancellationToken token)
    {
        question = dialog;
        return LoadAndShowWindow(token);
    }

    protected override void OnShow()
    {
        view!.Apply(question!);
        view.onButton += Answer;
    }

    protected override void OnHide() => view!.onButton -= Answer;

    void Answer(NativeButtonType button)
    {
        // Kept in a local, so that a question set while the window closes cannot receive this
        // answer.
        var asked = question!;
        bool closes = button switch
        {
            NativeButtonType.Positive => asked.CloseOnPositive,
            NativeButtonType.Negative => asked.CloseOnNegative,
            _ => asked.CloseOnNeutral,
        };
        // Closing comes first, so the callback runs after the window has been told to go.
        if (closes) CloseWindow();
        asked.ResultCallback(button);
    }
}
