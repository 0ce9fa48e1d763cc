using Engine;
using Halden.App;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Inputs;

/// <summary>Asks for the value of a function. It has at most one question open, which its controls answer once.</summary>
public abstract class DebugInputView : BaseView
{
    protected const float KeyHeight = 104, Gap = 24;

    TaskCompletionSource<(string Text, bool IsConfirmed)>? pending;

    /// <summary>Is cancelled by a newer question, and when the view is destroyed.</summary>
    public async Task<(string Text, bool IsConfirmed)> WaitResult(CancellationToken token)
    {
        pending?.TrySetCanceled(CancellationToken.None);
        var question = new TaskCompletionSource<(string, bool)>();
        pending = question;
        using (this.GetTokenWithDestroy(token).Register(() => question.TrySetCanceled(token))) return await question.Task;
    }

    /// <summary>While the view still waits for the server's values it has asked nothing, and the developer only leaves it.</summary>
    protected void Answer(string text, bool isConfirmed)
    {
        if (pending != null) pending.TrySetResult((text, isConfirmed));
        else Object.Destroy();
    }

    /// <summary>A focused field takes Escape for itself.</summary>
    protected void PassEscape(TextField field) => field.Ended += isCancelled =>
    {
        if (isCancelled) EscapeButton?.Click();
    };

    protected static Stack Keys(KitButton cancel, KitButton confirm) => Row(Gap, cancel.Grow(), confirm.Grow()).Height(KeyHeight);
}
