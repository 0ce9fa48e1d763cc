/*
 * Turns the player's leaving and returning into planned reminders. InitializeNotifications creates
 * the manager, subscribes to focus and quit events and reads the permission into
 * EnableNotification. On leaving, OnAppFocusPre has ReminderPlan make a list, and Schedule puts it
 * into the manager's queue; the manager's own OnAppFocus handler then passes the queue to the
 * system, so OnAppFocusPre has to come before OnAppFocus. On returning, the same handler cancels
 * the reminders and reads the permission anew.
 */
using Engine;
using Halden.App;
using Halden.Developer;
using Halden.Services.Localization;
using PumiceNativeBindings;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Reminders;

/// <summary>Plans reminders when the player leaves, if he has allowed them, and cancels them when he returns.</summary>
public sealed class PushNotificationController : IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly DeveloperTools developerTools = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly Loop loop = null!;
    [ZInject] readonly INativeBindingsBridge nativeBindings = null!;
    [ZInject] readonly Scenes scenes = null!;

    /// <summary>
    /// The latest plan, replaced as a whole by CreateNotifications; ScheduleNotification picks from
    /// it by channel.
    /// </summary>
    List<Notification> notifications = [];
    GameNotificationsManager? notificationsManager;

    /// <summary>
    /// Turning it off cancels what is pending at once; turning it on plans nothing until the player
    /// next leaves.
    /// </summary>
    public bool EnableNotification
    {
        get;
        set
        {
            field = value;
            if (!value) CancelAll();
        }
    }

    /// <summary>False on a system that shows no notifications.</summary>
    public bool IsAvailable => nativeBindings.HasNotificationsPermission() != NativeNotificationPermissionState.Unknown;

    /// <summary>Only the first call counts: a restart comes here too, for the first start may not have got so far.</summary>
    public void InitializeNotifications()
    {
        if (notificationsManager != null) return;
        notificationsManager = new SceneObject("push_notifications").Add(new GameNotificationsManager());
        scenes.Lasting.Add(notificationsManager.Object);
        notificationsManager.Initialize(Channel(PushNotificationChannels.other), Channel(PushNotificationChannels.backToGame));
        eventDispatcher.Subscribe<OnAppFocusPre>(OnAppFocusPre);
        eventDispatcher.Subscribe<OnApplicationQuit>(OnQuit);
        // Initialize may have put reminders saved by an earlier run back into the list; they go
        // now that the player is here.
        CancelAll();
        var permission = nativeBindings.HasNotificationsPermission();
        EnableNotification = permission == NativeNotificationPermissionState.Granted;
        EngineConsole.Log($"enableNotification {permission}");
        ScheduleNotification(PushNotificationChannels.other);
    }

    public void Dispose()
    {
        if (notificationsManager == null) return;
        eventDispatcher.Unsubscribe<OnAppFocusPre>(OnAppFocusPre);
        eventDispatcher.Unsubscribe<OnApplicationQuit>(OnQuit);
    }

    public float GetDelayBetweenNotifications() => settings.delayBetweenNotifications;

    /// <summary>The permission is the system's to give, so the wish itself changes nothing: the player is taken there.</summary>
    public void ChangeNotificationEnable(bool value)
    {
        if (IsAvailable) nativeBindings.OpenAppSystemSettings();
    }

    public void ScheduleNotification(string channelId)
    {
        foreach (var planned in notifications.Where(notification => notification.ChannelId == channelId)) Schedule(planned);
    }

    /// <param name="channelId">Null is all channels.</param>
    public void CancelAll(string? channelId = null)
    {
        // A copy, since CancelNotification takes entries out of the list that is being walked.
        foreach (var pending in notificationsManager?.PendingNotifications.ToArray() ?? [])
        {
            // Schedule put the channel id into Group, so the two can be compared.
            if (channelId != null && pending.Notification.Group != channelId) continue;
            EngineConsole.Log((pending.Notification.Id == null ? "Can't cancel notification (no id): " : "Cancel notification: ") + pending);
            if (pending.Notification.Id is { } id) notificationsManager!.CancelNotification(id);
        }
    }

    void OnAppFocusPre(OnAppFocusPre focus)
    {
        // Runs in both directions, so a second loss of focus replaces the earlier reminders
        // instead of doubling them.
        CancelAll(PushNotificationChannels.backToGame);
        // The player may have changed the permission while he was away, so it is read again.
        if (focus.HasFocus) EnableNotification = nativeBindings.HasNotificationsPermission() == NativeNotificationPermissionState.Granted;
        else if (EnableNotification)
        {
            CreateNotifications();
            ScheduleNotification(PushNotificationChannels.backToGame);
        }
    }

    /// <summary>A window that is closed never loses its focus.</summary>
    void OnQuit()
    {
        // When the focus is gone already, the leaving has been handled and the queue handed over,
        // so it is not repeated.
        if (!notificationsManager!.inForeground) return;
        // The order is that of a real leaving: first the queue is filled, then the manager hands
        // it over.
        OnAppFocusPre(new(HasFocus: false));
        notificationsManager.OnAppFocus(new(HasFocus: false));
    }

    void CreateNotifications()
    {
        // Delays of the developer tools, if there are any, replace those of the settings.
        var plan = new ReminderPlan(settings, developerTools.ReminderDelays);
        notifications = plan.Make(loop.Time.GetLocalNow().DateTime, Text("push_back_to_game_title"), Text("push_back_to_game_message"));
        EngineConsole.Log(plan.Describe(notifications));
    }

    void Schedule(Notification planned)
    {
        if (notificationsManager?.CreateNotification() is not { } notification)
        {
            EngineConsole.LogWarning("Notifications not supported on current platform");
            return;
        }
        notification.Title = planned.Title;
        notification.Body = planned.Message;
        notification.Group = planned.ChannelId;
        // The offset is that of the delivery day, not of today, so the local hour holds across a
        // clock change: 18:00 at an offset of +2 is 16:00 UTC, at +1 it is 17:00.
        notification.DeliveryTime = new(planned.DeliveryTime, loop.Time.LocalTimeZone.GetUtcOffset(planned.DeliveryTime));
        notification.SmallIcon = "default_push_small";
        notification.LargeIcon = "default_push_large";
        notification.ShouldAutoCancel = true;
        notificationsManager.ScheduleNotification(notification);
    }

    GameNotificationChannel Channel(string id) => new(id, Text($"push_channel_{id}_title"), Text($"push_channel_{id}_description"));

    string Text(string key) => localizationService.LocalizedOrKey(key);

    /// <param name="RemoveInTheSleepTime">One that falls into the night is dropped, not moved to the morning.</param>
    public sealed record Notification(string Title, string Message, string ChannelId, bool RemoveInTheSleepTime)
    {
        /// <summary>Local.</summary>
        public DateTime DeliveryTime { get; set; }
        /// <summary>Of several that fall close together, the heaviest keeps its time.</summary>
        public float Weight { get; set; }
    }
}
