using Engine;

namespace Halden.Ui.ConfirmPopup;

/// <summary>Asks the player a question with two answers.</summary>
public sealed class ConfirmPopupPresenter
{
    [ZInject] readonly Screen screen = null!;

    public async Task<bool> Ask(string title, string message, string yes, CancellationToken token)
    {
        var view = Template.Make<ConfirmPopupView>("confirm_popup")!;
        (view.Title.Value, view.Message.Value, view.Confirm.Text) = (title, message, yes);
        var answer = new TaskCompletionSource<bool>();
        view.Confirm.Clicked += () => answer.TrySetResult(true);
        view.Cancel.Clicked += () => answer.TrySetResult(false);
        screen.With(view.Fill());
        try
        {
            return await answer.Task.WaitAsync(token);
        }
        finally
        {
            view.Object.Destroy();
        }
    }
}
