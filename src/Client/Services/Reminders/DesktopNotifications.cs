using Engine;

namespace Halden.Services.Reminders;

/// <summary>
/// Stands in for a phone's notification service. What is scheduled lies in a file, from which the running game delivers it
/// or, once that has ended, the process that waits in its place.
/// </summary>
public sealed class DesktopNotifications(PlayerFolder folder, Action<string, string>? notifier)
{
    readonly NotificationFile file = new(folder, "reminders.json");

    public event Action<IGameNotification>? NotificationReceived;

    /// <summary>The first is that of notifications which name none.</summary>
    public IReadOnlyList<GameNotificationChannel> Channels { get; init; } = [];
    public IReadOnlyList<IGameNotification> Scheduled => file.Read();

    public void ScheduleNotification(IGameNotification notification)
    {
        notification.Group ??= Channels.FirstOrDefault()?.Id;
        notification.Scheduled = true;
        file.Write([.. file.Read().Where(other => other.Id != notification.Id), notification]);
    }

    public void CancelNotification(int id) => file.Write(file.Read().FindAll(notification => notification.Id != id));
    public void CancelAllScheduledNotifications() => file.Write([]);

    /// <summary>When several of one channel have come due, as while the computer slept, only the last is shown.</summary>
    public void Deliver(DateTimeOffset now)
    {
        var scheduled = file.Read();
        var due = scheduled.Where(notification => !(notification.DeliveryTime > now)).OrderBy(notification => notification.DeliveryTime).ToList();
        if (due.Count == 0) return;
        file.Write([.. scheduled.Except(due)]);
        foreach (var last in due.GroupBy(notification => notification.Group).Select(channel => channel.Last()))
            notifier?.Invoke(last.Title, last.Body);
        due.ForEach(notification => NotificationReceived?.Invoke(notification));
    }
}
