/*
 * Runs the window of the search for an opponent. LoadService shuffles the tips; OnShow then sets
 * one, subscribes to the events of the search and begins to load the battle scene. That load is
 * kept in sceneLoading, because Cancel has to wait for it before it changes back to the menu's
 * scene and closes the window.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Common;
using Halden.Services;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Main;
using Halden.Ui.Oops;

namespace Halden.Match.FindMatch;

/// <summary>Stands over the menu while the server looks for an opponent. Behind it the scene of the battle is set up already.</summary>
public sealed class FindMatchPresenter : BasePresenter<FindMatchView>, IService
{
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    [ZInject] readonly SceneController sceneController = null!;

    string[] tips = [];
    int tipsCount;
    Task sceneLoading = Task.CompletedTask;

    public override UILayerEnum Layer => UILayerEnum.Load;
    protected override string Key => settings.findMatch;

    public Task LoadService(CancellationToken token)
    {
        // Shuffled by random sort keys the first time; a later call keeps the order. OnShow needs
        // at least one tip, since it divides by their number.
        if (tips.Length == 0) tips = [.. LocalizationKeys.tipsDict.OrderBy(_ => RandomService.Value)];
        return Task.CompletedTask;
    }

    protected override void OnShow()
    {
        // Goes round the shuffled tips, one step at each showing: with 3 tips the showings take 0,
        // 1, 2 and then 0 again.
        view!.SetTip(localizationService.LocalizedOrKey(tips[tipsCount++ % tips.Length]));
        view.onCancel += OnCancel;
        eventDispatcher.Subscribe<OnOpponentFound>(OnOpponentFound);
        eventDispatcher.Subscribe<OnGameTimeOut>(OnGameTimeOut);
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        // Kept but not awaited, so that the window can be used while the scene loads.
        sceneLoading = LoadScene();
    }

    protected override void OnHide()
    {
        view!.onCancel -= OnCancel;
        eventDispatcher.Unsubscribe<OnOpponentFound>(OnOpponentFound);
        eventDispatcher.Unsubscribe<OnGameTimeOut>(OnGameTimeOut);
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
    }

    void OnOpponentFound() => view!.SetOpponentFound(true);
    /// <summary>The search goes on, and the player may end it again.</summary>
    void OnGameTimeOut() => view!.SetOpponentFound(false);
    /// <summary>
    /// Loads nothing itself, as OnShow has begun that already.
    /// </summary>
    void OnGameStarted() => eventDispatcher.Trigger(new OnSceneChanged("game"));
    void OnCancel() => Cancel().Forget();

    async Task LoadScene()
    {
        try
        {
            await sceneController.ChangeScene("game", silent: true);
        }
        catch (Exception error)
        {
            // The error is shown here because nobody awaits this task for its outcome; Cancel just
            // asks whether it has ended.
            await oopsPresenter.ShowFailure(error, nameof(FindMatchPresenter));
        }
    }

    async Task Cancel()
    {
        globalStateController.CancelFindMatch();
        // Keeps a second press from starting another Cancel during the awaits below.
        view!.SetButtonInteractable(false);
        // A load still under way could otherwise overlap the change back to the menu. A failed
        // load counts as completed too, so it does not block the way back.
        await Wait.Until(() => sceneLoading.IsCompleted);
        await sceneController.ChangeScene("mainmenu", silent: true);
        // A match that came to nothing may have closed the menu already.
        if (!mainPresenter.IsShown) await mainPresenter.LoadAndShowWindow(GetDisposeToken());
        CloseWindow();
    }
}
