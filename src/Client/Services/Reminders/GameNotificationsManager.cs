/*
 * Holds the game's notifications in one list and passes them to the desktop's notifier according
 * to the flags in mode. Initialize has to come first: it builds Platform and Serializer and then
 * runs OnForegrounding, which reads the file. After that, ScheduleNotification adds to the list,
 * Tick has due ones delivered and drops expired ones, and OnAppFocus leads to OnBackgrounding,
 * which hands the queue over, or to OnForegrounding, which takes it back. The file carries
 * notifications from one to the other, and lastId, raised to the highest id seen, keeps generated
 * ids from meeting those in use.
 */
using Engine;
using Halden.App;
using Quillfen.Stratum.Events;

namespace Halden.Services.Reminders;

[Flags]
public enum OperatingMode
{
    NoQueue = 0,
    /// <summary>Notifications go to the system only when the player leaves.</summary>
    Queue = 1,
    ClearOnForegrounding = 2,
    /// <summary>
    /// Has an effect only together with ClearOnForegrounding: when that flag is missing,
    /// OnForegrounding returns before it looks at this one.
    /// </summary>
    RescheduleAfterClearing = 4,
    QueueAndClear = Queue | ClearOnForegrounding,
    QueueClearAndReschedule = QueueAndClear | RescheduleAfterClearing,
}

/// <summary>Keeps notifications while the player is here, hands them to the system when he leaves, and takes them back when he returns.</summary>
public sealed class GameNotificationsManager : Component, ITickable
{
    public static readonly TimeSpan MinimumNotificationTime = TimeSpan.FromSeconds(2);

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly PlayerFolder folder = null!;
    [ZInject] readonly SystemEvents system = null!;

    public OperatingMode mode = OperatingMode.QueueClearAndReschedule;
    public bool autoBadging = true;
    int lastId;

    public event Action<PendingNotification>? LocalNotificationDelivered, LocalNotificationExpired;

    public List<PendingNotification> PendingNotifications { get; } = [];
    public DesktopNotifications? Platform { get; private set; }
    public NotificationFile? Serializer { get; private set; }
    public bool Initialized { get; private set; }
    public bool inForeground { get; private set; } = true;

    public void Initialize(params GameNotificationChannel[] channels)
    {
        if (Initialized) throw new InvalidOperationException("NotificationsManager already initialized.");
        // Set before OnForegrounding, which may call ScheduleNotification, and that throws while
        // this is false.
        Initialized = true;
        Platform = new(folder, system.Notifier) { Channels = channels };
        Platform.NotificationReceived += OnNotificationReceived;
        Serializer = new(folder, "notifications.bin");
        OnForegrounding();
    }

    public IGameNotification? CreateNotification()
    {
        RequireInitialized();
        return Platform == null ? null : new GameNotification();
    }

    public PendingNotification? ScheduleNotification(IGameNotification? notification)
    {
        RequireInitialized();
        if (notification == null || Platform == null) return null;
        // With lastId at 4, a notification without an id gets 5; one that brings 9 keeps it, and
        // the next gets 10.
        notification.Id ??= lastId + 1;
        lastId = Math.Max(lastId, notification.Id.Value);
        // In a queueing mode, one with a time stays in the list until OnBackgrounding; one without
        // a time goes to the platform at once.
        if (!mode.HasFlag(OperatingMode.Queue) || notification.DeliveryTime == null) Platform.ScheduleNotification(notification);
        var pending = new PendingNotification(notification);
        PendingNotifications.Add(pending);
        return pending;
    }

    public void CancelNotification(int id)
    {
        RequireInitialized();
        Platform?.CancelNotification(id);
        TakePending(id);
    }

    public void Tick()
    {
        if (PendingNotifications.Count == 0) return;
        var now = clock.Utc;
        // A missing time counts as due, since comparing null with now gives false and the negation
        // makes it true.
        if (PendingNotifications.Exists(pending => pending.Notification.Scheduled && !(pending.Notification.DeliveryTime > now))) Platform?.Deliver(now);
        if (!mode.HasFlag(OperatingMode.Queue)) return;
        // Reverse copies the matches before the loop starts, so removing from the list inside it
        // does not disturb the enumeration.
        foreach (var expired in PendingNotifications.Where(pending => pending.Notification.DeliveryTime < now).Reverse())
        {
            PendingNotifications.Remove(expired);
            LocalNotificationExpired?.Invoke(expired);
        }
    }

    public void OnAppFocus(OnAppFocus focus)
    {
        if (Platform == null) return;
        inForeground = focus.HasFocus;
        if (inForeground) OnForegrounding();
        else if (mode.HasFlag(OperatingMode.Queue)) OnBackgrounding();
    }

    protected override void Created() => eventDispatcher.Subscribe<OnAppFocus>(OnAppFocus);

    protected override void Destroyed()
    {
        eventDispatcher.Unsubscribe<OnAppFocus>(OnAppFocus);
        Platform?.NotificationReceived -= OnNotificationReceived;
        Platform = null;
        inForeground = false;
    }

    void OnForegrounding()
    {
        PendingNotifications.Clear();
        var saved = Serializer!.Read().FindAll(notification => notification.DeliveryTime > clock.Utc);
        lastId = saved.Select(notification => notification.Id ?? 0).Append(lastId).Max();
        if (!mode.HasFlag(OperatingMode.ClearOnForegrounding))
        {
            PendingNotifications.AddRange(saved.Select(notification => new PendingNotification(notification)));
            return;
        }
        Platform!.CancelAllScheduledNotifications();
        if (!mode.HasFlag(OperatingMode.RescheduleAfterClearing)) return;
        foreach (var notification in saved)
        {
            // Goes back into the queue as unscheduled, and the Reschedule mark lets IsSaved write
            // it again at the next leaving.
            notification.Scheduled = false;
            ScheduleNotification(notification)!.Reschedule = true;
        }
    }

    void OnBackgrounding()
    {
        var earliest = clock.Utc + MinimumNotificationTime;
        // At 12:00:00, one due at 12:00:01 is dropped and one due at 12:00:02 stays. Those without
        // a time stay as well, as a comparison with null is false.
        PendingNotifications.RemoveAll(pending => !pending.Notification.Scheduled && pending.Notification.DeliveryTime < earliest);
        var all = PendingNotifications.ConvertAll(pending => pending.Notification);
        var queued = all.Where(notification => !notification.Scheduled).OrderBy(notification => notification.DeliveryTime).ToList();
        // One number set by a caller turns automatic numbering off for the whole batch.
        bool numbersBadges = autoBadging && all.TrueForAll(notification => notification.BadgeNumber == null);
        for (int i = queued.Count - 1; i >= 0; i--)
        {
            if (numbersBadges) queued[i].BadgeNumber = i + 1;
            Platform!.ScheduleNotification(queued[i]);
            // Cleared again, or the next leaving would take it for a caller's number and stop
            // numbering.
            if (numbersBadges) queued[i].BadgeNumber = null;
        }
        Serializer!.Write([.. PendingNotifications.Where(IsSaved).Select(pending => pending.Notification)]);
    }

    /// <summary>
    /// Without ClearOnForegrounding all are saved, as the list is emptied on return. With it but
    /// without rescheduling none are, and Write then deletes the file.
    /// </summary>
    bool IsSaved(PendingNotification pending) =>
        !mode.HasFlag(OperatingMode.ClearOnForegrounding)
        || mode.HasFlag(OperatingMode.RescheduleAfterClearing) && pending is { Reschedule: true, Notification.DeliveryTime: not null };

    void OnNotificationReceived(IGameNotification delivered)
    {
        if (TakePending(delivered.Id) is { } pending) LocalNotificationDelivered?.Invoke(pending);
    }

    PendingNotification? TakePending(int? id)
    {
        var found = PendingNotifications.Find(pending => pending.Notification.Id == id);
        if (found != null) PendingNotifications.Remove(found);
        return found;
    }

    void RequireInitialized()
    {
        if (!Initialized) throw new InvalidOperationException("Must call Initialize() first.");
    }
}
