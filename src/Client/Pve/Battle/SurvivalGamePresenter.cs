using Engine;
using Halden.Match;
using Halden.Pve.Pause;
using Halden.Pve.Results;
using Halden.Ui;

namespace Halden.Pve.Battle;

/// <summary>The screen of a survival match. When the match is over it makes room for the results.</summary>
public sealed class SurvivalGamePresenter : BasePresenter<SurvivalGameView>
{
    [ZInject] readonly GamePausePresenter pausePresenter = null!;
    [ZInject] readonly GameSurvivalResultsPresenter resultsPresenter = null!;

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.survivalGame;

    /// <summary>Shows the message that waves will come, for some seconds and only once in a match.</summary>
    public void ShowWaveMessage(float time) => view?.ShowWaveMessage(time);
    public void SetTopBarVisible(bool visible) => view?.SetTopBarVisible(visible);
    /// <param name="layer">A draw order; there the bar also takes taps.</param>
    public void SetTopBarLayer(int layer) => view?.SetTopBarLayer(layer);
    public void ResetTopBarLayer() => view?.ResetTopBarLayer();

    protected override void OnShow()
    {
        view!.onPauseButton += OnPauseButton;
        eventDispatcher.Subscribe<OnGameEnded>(OnGameEnded);
    }

    protected override void OnHide()
    {
        view!.onPauseButton -= OnPauseButton;
        eventDispatcher.Unsubscribe<OnGameEnded>(OnGameEnded);
    }

    void OnPauseButton()
    {
        if (pausePresenter.IsShown) pausePresenter.CloseWindow();
        else pausePresenter.LoadAndShowWindow(GetDisposeToken()).Forget();
    }

    void OnGameEnded(OnGameEnded ev)
    {
        pausePresenter.CloseWindow(); // The pause would lie over the results, and hold their clock.
        CloseWindow();
        if (!ev.Immediate) resultsPresenter.LoadAndShowWindow(GetDisposeToken()).Forget();
    }
}
