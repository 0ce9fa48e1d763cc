/*
 * Turns the events of the film SDK into one awaitable request. ShowRewardedVideo puts a task
 * source into pending and starts the film; an end event, a restart or the caller's token settles
 * it, in each case through TakePending, so the first to come gives the answer. A watched film is
 * then reported to the server under lastRequestId. The SDK is started once a user id other than 0
 * is known, and audio is locked from just before the show call until an end event arrives.
 */
using Engine;
using Halden.App;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Services.Ads.Practice;
using Halden.Services.Audio;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Ads;

/// <summary>Plays one film at a time and tells the server when it was watched. The reward is the server's to give.</summary>
public sealed class AdsController : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly PracticeFilms sdk = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly UserController userController = null!;

    /// <summary>
    /// Cancelled by Dispose, which ends the wait for a sign-in that has not come.
    /// </summary>
    readonly CancellationTokenSource lifetime = new();
    long lastRequestId;
    TaskCompletionSource<bool>? pending;
    CancellationTokenRegistration cancelling;

    public void Initialize()
    {
        sdk.InitializationCompleted += OnInitialized;
        sdk.Opened += OnOpened;
        sdk.Clicked += OnClicked;
        sdk.Closed += OnClosed;
        sdk.AvailabilityChanged += OnAvailabilityChanged;
        sdk.Started += OnStarted;
        sdk.Ended += OnEnded;
        sdk.Rewarded += OnRewarded;
        sdk.ShowFailed += OnShowFailed;
        eventDispatcher.Subscribe<OnRestart>(OnRestart);
        // Comes after the subscriptions, so that the event that leads to the first loading of a
        // film is not missed.
        StartSdkWhenSignedIn().Forget();
    }

    public void Dispose()
    {
        lifetime.Cancel();
        sdk.InitializationCompleted -= OnInitialized;
        sdk.Opened -= OnOpened;
        sdk.Clicked -= OnClicked;
        sdk.Closed -= OnClosed;
        sdk.AvailabilityChanged -= OnAvailabilityChanged;
        sdk.Started -= OnStarted;
        sdk.Ended -= OnEnded;
        sdk.Rewarded -= OnRewarded;
        sdk.ShowFailed -= OnShowFailed;
        eventDispatcher.Unsubscribe<OnRestart>(OnRestart);
    }

    /// <summary>Starts the network for the player who is known now; before the sign-in that is player 0.</summary>
    public void StartSdk()
    {
        sdk.TracksNetworkState = true;
        sdk.UserId = userController.UserId.ToString();
        EngineConsole.Log($"[ADS] Start for user {sdk.UserId}");
        sdk.Init(settings.adsAppKey);
    }

    /// <summary>Ends with the film; true when it was watched.</summary>
    /// <param name="requestId">The server's number of this viewing.</param>
    public Task<bool> ShowRewardedVideo(long requestId, string actionId, CancellationToken token)
    {
        string placement = adsService.GetPlacementId(actionId);
        EngineConsole.Log($"[ADS] Try show '{placement}' (action '{actionId}')");
        // The method is not async, so a second request during a film throws at the call itself and
        // not through the task.
        if (pending != null) throw new InvalidOperationException("Already video started");
        // Register would run its callback at once for a cancelled token, and the film would then
        // start with nobody waiting.
        if (token.IsCancellationRequested) return Task.FromCanceled<bool>(token);

        lastRequestId = requestId;
        pending = new();
        // Kept apart because pending may be null again by the return, when the film could not
        // start or has already ended.
        var result = pending.Task;
        // Cancelling ends the wait, not the film: audio stays locked until the film's end event.
        cancelling = token.Register(() => TakePending()?.TrySetCanceled(token));
        // A film that can't be started gives false, not an exception.
        if (!TryShow(placement)) TakePending()?.TrySetResult(false);
        return result;
    }

    async Task StartSdkWhenSignedIn()
    {
        await Wait.Until(() => userController.UserId.Value != 0, lifetime.Token);
        StartSdk();
    }

    bool TryShow(string placement)
    {
        try
        {
            if (!sdk.IsRewardedVideoAvailable)
            {
                EngineConsole.LogWarning("[ADS] Rewarded video isn't available");
                return false;
            }
            if (sdk.GetPlacementInfo(placement) == null)
            {
                EngineConsole.LogError($"[ADS] Placement '{placement}' not found");
                return false;
            }
            // Locked before the show call: an end event raised within that call would otherwise
            // try to unlock first, and the lock would stay.
            audioController.SetLocker(this);
            sdk.ShowRewardedVideo(placement);
            return true;
        }
        catch (Exception error)
        {
            // After an exception no end event is sure to follow, so the lock is taken off here.
            audioController.RemoveLocker(this);
            EngineConsole.LogException(error);
            return false;
        }
    }

    /// <summary>A film can end more than once, as rewarded and as closed: only the first end finds somebody waiting.</summary>
    void SetAdShown(bool isWatched)
    {
        audioController.RemoveLocker(this);
        if (TakePending() is { } waiting)
        {
            // Built before the result is set, because the waiting code may run on inside
            // TrySetResult and ask for another film. If film 7 is followed by 8 in this way, the
            // report still carries 7.
            var report = new AdShownCommand(lastRequestId);
            waiting.TrySetResult(isWatched);
            if (isWatched) commandServer.SendCommandAndForget(report).Forget();
        }
        eventDispatcher.Trigger<OnAdsRewardedViewUpdated>();
    }

    TaskCompletionSource<bool>? TakePending()
    {
        var taken = pending;
        // Cleared before the caller settles the task, so that code resumed by it can start the
        // next film without meeting the check for a running one.
        pending = null;
        // Lets go of the token, so that cancelling an old request later can't end the next one.
        cancelling.Unregister();
        return taken;
    }

    /// <summary>The request ends with the connection that made it; the film itself plays to its end.</summary>
    void OnRestart() => TakePending()?.TrySetResult(false);

    void OnInitialized()
    {
        EngineConsole.Log("[ADS] Initialized. Load rewarded video...");
        sdk.LoadRewardedVideo();
    }

    static void OnOpened() => EngineConsole.Log("[ADS] Rewarded video opened");
    static void OnClicked(FilmPlacement placement) => EngineConsole.Log($"[ADS] Rewarded video clicked ({placement.Name})");
    static void OnStarted() => EngineConsole.Log("[ADS] Rewarded video started");
    static void OnEnded() => EngineConsole.Log("[ADS] Rewarded video ended");

    void OnAvailabilityChanged(bool isAvailable)
    {
        EngineConsole.Log($"[ADS] Rewarded video availability changed to {isAvailable}");
        eventDispatcher.Trigger<OnAdsRewardedViewUpdated>();
    }

    void OnClosed()
    {
        EngineConsole.Log("[ADS] Rewarded video closed");
        SetAdShown(isWatched: true);
    }

    void OnRewarded(FilmPlacement placement)
    {
        EngineConsole.Log("[ADS] Rewarded video rewarded\n"
            + $"Placement '{placement.Name}', Reward Name '{placement.RewardName}', Amount {placement.RewardAmount}");
        SetAdShown(isWatched: true);
    }

    void OnShowFailed(FilmError error)
    {
        EngineConsole.LogWarning($"[ADS] Rewarded video show failed (code {error.Code}, error {error.Code}): {error.Description}");
        // Whoever waits gets false, the audio lock is released and the server is sent no report.
        SetAdShown(isWatched: false);
    }
}
