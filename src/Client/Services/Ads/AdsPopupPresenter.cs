using System.Numerics;
using Engine;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Hint;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Ads;

/// <summary>
/// Lies over the game while a film is shown. It has closed itself when the server hears of the film's end,
/// so the film's own reward reaches the window that asked for it.
/// </summary>
public sealed class AdsPopupPresenter : BasePresenter<AdsPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly AdsController adsController = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;

    string currentActionId = "";
    Vector2 currentWorldPos;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.adsPopup;

    /// <param name="worldPos">From where rewards fly into the top bar.</param>
    public async Task LoadAndShowWindow(string actionId, Vector2 worldPos, CancellationToken token)
    {
        if (!await LoadWindow(token)) return;
        currentActionId = actionId;
        currentWorldPos = worldPos;
        ShowWindow();
    }

    /// <summary>Plays the film and closes the window, however it ends. True when it was watched.</summary>
    /// <param name="requestId">As the server has answered the feature's request.</param>
    public async Task<bool> ShowAndWaitAd(long requestId, CancellationToken token)
    {
        try
        {
            if (currentActionId == "")
            {
                EngineConsole.LogError("Failed to show ads popup: No action id");
                return false;
            }
            if (requestId != OnAdRequestedCommand.NoFilmLeft) return await WaitAd(requestId, token);
        }
        finally
        {
            CloseWindow();
        }
        hintPresenter.Say("ads_none_left", HintTypeEnum.Neutral);
        return false;
    }

    protected override void OnShow() => eventDispatcher.Subscribe<OnRewardsReceived>(OnRewardsReceived);

    protected override void OnHide()
    {
        eventDispatcher.Unsubscribe<OnRewardsReceived>(OnRewardsReceived);
        currentActionId = "";
    }

    async Task<bool> WaitAd(long requestId, CancellationToken token)
    {
        EngineConsole.Log("Wait rewarded video...");
        try
        {
            bool isWatched = await adsController.ShowRewardedVideo(requestId, currentActionId, token);
            EngineConsole.Log($"Rewarded video result is {isWatched}");
            return isWatched;
        }
        catch (OperationCanceledException)
        {
            EngineConsole.LogWarning("Rewarded video waiting is cancelled");
            throw;
        }
    }

    void OnRewardsReceived() => rewardsPresenter.ShowQueued(currentWorldPos, GetDisposeToken()).Forget();
}
