/*
 * Asks the player for a practice account and gives back whether a key was accepted. Ask opens the
 * view, ties its events to local functions and then waits on one answer, which an accepted key,
 * the Cancelled event or the token can settle. Making an account only shows its key; the answer
 * turns true when tryKey accepts a key, be it new or old. hasDeclined carries the last answer over
 * to the next call.
 */
using Engine;
using Halden.Common;
using Halden.Services.Audio;
using Halden.Ui;
using Quillfen.Kinlay.Providers.Practice;

namespace Halden.SignIn.PracticeAccount;

/// <summary>Shows the window of practice accounts over the game.</summary>
public sealed class PracticeAccountFront : IPracticeAccountFront, IDefaultBindGlobal
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly PlatformWindows platformWindows = null!;

    bool hasDeclined;

    public async Task<bool> Ask(Func<Task<string?>>? makeKey, Func<string, Task<KeyVerdict>> tryKey, CancellationToken token = default)
    {
        // The start tries again the way that the player has just declined. It needs no second answer.
        if (makeKey == null && hasDeclined) return false;
        audioController.PlaySound(AudioConstant.windowOpen);
        var view = platformWindows.Open<PracticeAccountView>("practice_account");
        if (makeKey == null) view.ShowLoss();
        var answer = new TaskCompletionSource<bool>();
        view.NewAccountAsked += () => MakeAccount().Forget();
        view.KeyEntered += key => Enter(key).Forget();
        view.Cancelled += () => answer.TrySetResult(false);
        using var closing = token.Register(() => answer.TrySetResult(false));
        bool isAccepted = await answer.Task;
        hasDeclined = !isAccepted;
        audioController.PlaySound(AudioConstant.windowClose);
        view.Object.Destroy();
        return isAccepted;

        async Task MakeAccount()
        {
            // The view hides the button for a new account after ShowLoss, so this does not run
            // when makeKey is null.
            string? key = await view.WaitFor(makeKey!());
            if (key != null) view.ShowNewKey(key);
            else Refuse(KeyVerdict.Unreachable);
        }

        async Task Enter(string key)
        {
            // WaitFor throws here when the window has closed meanwhile, so the steps below do not
            // touch a destroyed view.
            var verdict = await view.WaitFor(tryKey(key));
            if (verdict == KeyVerdict.Accepted) answer.TrySetResult(true);
            else Refuse(verdict);
        }

        void Refuse(KeyVerdict verdict)
        {
            audioController.PlaySound(AudioConstant.hintBad);
            view.ShowRefusal(verdict == KeyVerdict.Wrong ? "practice_account_wrong_key" : "practice_account_unreachable");
        }
    }
}
