using Engine;
using Halden.Common;
using Halden.Match.Results;
using Halden.Ui;

namespace Halden.Match.Battle;

/// <summary>The screen of a battle. When the match is over it makes room for the results.</summary>
public sealed class GamePresenter : BasePresenter<DefaultGameView>
{
    [ZInject] readonly GameResultsPresenter gameResultsPresenter = null!;

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.game;
    public bool IsLoaded => view != null && !IsLoading;

    /// <param name="isPvpResume">The battle goes on: it needs no introduction.</param>
    public void ShowWindow(bool isPvpResume)
    {
        view!.IsShowPreview = !isPvpResume;
        ShowWindow();
    }

    /// <summary>A match that is called off has loaded its screen, but never shown it.</summary>
    public override void Dispose()
    {
        if (!IsShown && view != null) CloseWindow();
        base.Dispose();
    }

    protected override void OnShow() => eventDispatcher.Subscribe<OnGameEnded>(OnGameEnded);
    protected override void OnHide() => eventDispatcher.Unsubscribe<OnGameEnded>(OnGameEnded);

    void OnGameEnded(OnGameEnded ev)
    {
        if (ev.Immediate) CloseWindow();
        else SmoothClose(ev.WinnerId, GetDisposeToken()).Forget();
    }

    async Task SmoothClose(PlayerId winner, CancellationToken token)
    {
        gameResultsPresenter.LoadAndShowWindow(winner, token).Forget();
        view!.DoMoveOutCamera(token).Forget();
        await view.Hide(token);
        CloseWindow();
    }
}
