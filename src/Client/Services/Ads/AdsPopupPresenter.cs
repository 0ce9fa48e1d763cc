using Engine;
using Halden.Net;
using Halden.Services.Audio;
using Halden.Ui;

namespace Halden.Services.Ads;

/// <summary>Lies over the game while a film is shown. What the player gets for it comes from the server.</summary>
public sealed class AdsPopupPresenter : BasePresenter<AdsPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly IRewardedVideos rewardedVideos = null!;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.adsPopup;

    /// <summary>False when the film was not seen to its end.</summary>
    /// <param name="requestId">As the server has noted it.</param>
    public async Task<bool> ShowAndWaitAd(string actionId, long requestId, CancellationToken token)
    {
        await LoadAndShowWindow(token);
        audioController.SetLocker(this);
        try
        {
            if (!await rewardedVideos.Show(adsService.GetPlacementId(actionId), token)) return false;
        }
        finally
        {
            audioController.RemoveLocker(this);
            if (IsShown) CloseWindow();
        }
        commandServer.SendCommandAndForget(new AdShownCommand { requestId = requestId }, token).Forget();
        return true;
    }
}
