/*
 * Opens a PracticeStoreView for a product, either to ask for an outcome or to explain a refusal.
 * Both ways go through Open, which fills the view, plays the sounds and closes the window on its
 * answer. Ask turns that answer into a task; Explain returns at once and waits for nothing.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Services.Audio;
using Halden.Ui;
using Quillfen.Kinlay.Payments.Practice;

namespace Halden.SignIn.Payments;

/// <summary>Shows the practice store's window over the game.</summary>
public sealed class PracticeStoreFront : IPracticeStoreFront, IDefaultBindGlobal
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly PlatformWindows platformWindows = null!;

    public IReadOnlyCollection<string> ProductIds => settings.initSku;

    public Task<PracticeOutcome> Ask(PracticeProduct product)
    {
        var answer = new TaskCompletionSource<PracticeOutcome>();
        // SetResult throws on a second call, so a window may answer only once; Open's handler,
        // subscribed earlier, destroys it on the first answer.
        Open(product).Answered += answer.SetResult;
        return answer.Task;
    }

    /// <summary>
    /// Any outcome other than DuplicateTransaction is explained as "not saved".
    /// </summary>
    public void Explain(PracticeProduct product, PracticeOutcome refusal) =>
        Open(product).ShowRefusal(refusal == PracticeOutcome.DuplicateTransaction ? "practice_store_still_open" : "practice_store_not_saved");

    PracticeStoreView Open(PracticeProduct product)
    {
        audioController.PlaySound(AudioConstant.windowOpen);
        var view = platformWindows.Open<PracticeStoreView>("practice_store");
        view.Apply(product);
        view.Answered += _ =>
        {
            audioController.PlaySound(AudioConstant.windowClose);
            view.Object.Destroy();
        };
        return view;
    }
}
