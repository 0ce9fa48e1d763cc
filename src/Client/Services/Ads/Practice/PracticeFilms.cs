using Engine;
using Halden.Ui;

namespace Halden.Services.Ads.Practice;

/// <summary>Stands in for an advert network: it shows a short film of the game's own toys. Nothing leaves the machine.</summary>
public sealed class PracticeFilms : IDefaultBindGlobal
{
    public const string DefaultPlacement = "DefaultRewardedVideo";
    public const double Seconds = 5, SecondsBetween = 2;
    const int notLoaded = 1;

    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly PlatformWindows platformWindows = null!;

    PracticeFilmView? view;
    bool isStarted, isLoading;

    public event Action? InitializationCompleted, Opened, Started, Ended, Closed;
    public event Action<bool>? AvailabilityChanged;
    public event Action<FilmPlacement>? Clicked, Rewarded;
    public event Action<FilmError>? ShowFailed;

    public bool TracksNetworkState { get; set; }
    public bool IsApplicationPaused { get; set; }
    public string UserId { get; set; } = "";
    public bool IsRewardedVideoAvailable { get; private set; }

    /// <summary>Answers in the next frame. Only the first call counts.</summary>
    /// <param name="appKey">Names the game to a network; any will do here.</param>
    public void Init(string appKey)
    {
        if (isStarted) return;
        isStarted = true;
        CompleteInitialization().Forget();
    }

    /// <summary>Makes the first film available; each later one follows by itself.</summary>
    public void LoadRewardedVideo()
    {
        if (isStarted && !isLoading && view == null) SetAvailable(true);
    }

    /// <summary>Null for a name that is not set up.</summary>
    public FilmPlacement? GetPlacementInfo(string name) =>
        name == DefaultPlacement || adsService.HasPlacement(name) ? new(name, RewardName: "film", RewardAmount: 1) : null;

    public void ShowRewardedVideo(string placementName)
    {
        if (!IsRewardedVideoAvailable || GetPlacementInfo(placementName) is not { } placement)
        {
            ShowFailed?.Invoke(new(notLoaded, "There is no film to show"));
            return;
        }
        view = platformWindows.Open<PracticeFilmView>("practice_film");
        view.Clicked += () => Clicked?.Invoke(placement);
        view.Finished += () => Finish(placement);
        SetAvailable(false);
        Opened?.Invoke();
        Started?.Invoke();
    }

    /// <summary>Breaks off the running film, as a network does that cannot deliver it.</summary>
    public void Fail(FilmError error)
    {
        Close();
        ShowFailed?.Invoke(error);
    }

    async Task CompleteInitialization()
    {
        await Wait.NextFrame();
        InitializationCompleted?.Invoke();
    }

    void Finish(FilmPlacement placement)
    {
        Close();
        Ended?.Invoke();
        Rewarded?.Invoke(placement);
        Closed?.Invoke();
    }

    void Close()
    {
        view?.Object.Destroy();
        view = null;
        LoadNext().Forget();
    }

    async Task LoadNext()
    {
        isLoading = true;
        await Wait.Seconds(SecondsBetween, Timing.Real);
        isLoading = false;
        LoadRewardedVideo();
    }

    void SetAvailable(bool isAvailable)
    {
        if (isAvailable == IsRewardedVideoAvailable) return;
        IsRewardedVideoAvailable = isAvailable;
        AvailabilityChanged?.Invoke(isAvailable);
    }
}

/// <summary>A place in the game where films are shown.</summary>
public sealed record FilmPlacement(string Name, string RewardName, int RewardAmount);

public sealed record FilmError(int Code, string Description);
