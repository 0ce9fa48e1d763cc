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

    public async Task<bool> Ask(Func<Task<string?>> makeKey, Func<string, Task<KeyVerdict>> tryKey, CancellationToken token = default)
    {
        audioController.PlaySound(AudioConstant.windowOpen);
        var view = platformWindows.Open<PracticeAccountView>("practice_account");
        var answer = new TaskCompletionSource<bool>();
        view.NewAccountAsked += () => MakeAccount().Forget();
        view.KeyEntered += key => Enter(key).Forget();
        view.Cancelled += () => answer.TrySetResult(false);
        using var closing = token.Register(() => answer.TrySetResult(false));
        bool isAccepted = await answer.Task;
        audioController.PlaySound(AudioConstant.windowClose);
        view.Object.Destroy();
        return isAccepted;

        async Task MakeAccount()
        {
            string? key = await view.WaitFor(makeKey());
            if (key != null) view.ShowNewKey(key);
            else Refuse(KeyVerdict.Unreachable);
        }

        async Task Enter(string key)
        {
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
