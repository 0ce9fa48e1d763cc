/*
 * Describes a notification and its planned delivery. DesktopNotifications stores such objects,
 * fills in a missing channel and marks them as scheduled, then picks the due ones by their
 * delivery time. PendingNotification wraps one together with the choice to schedule it again.
 */
namespace Halden.Services.Reminders;

/// <summary>A notification as the system takes it.</summary>
public interface IGameNotification
{
    /// <summary>
    /// Scheduling replaces a stored notification with an equal id, and two nulls compare as equal
    /// here. Cancelling takes a plain int, so it can't single out one without an id.
    /// </summary>
    int? Id { get; set; }
    string Title { get; set; }
    string Body { get; set; }
    string? Subtitle { get; set; }
    string? Data { get; set; }
    /// <summary>Its channel.</summary>
    string? Group { get; set; }
    int? BadgeNumber { get; set; }
    bool ShouldAutoCancel { get; set; }
    /// <summary>Null is at once.</summary>
    DateTimeOffset? DeliveryTime { get; set; }
    /// <summary>The system has it.</summary>
    bool Scheduled { get; set; }
    string? SmallIcon { get; set; }
    string? LargeIcon { get; set; }
}

/// <inheritdoc cref="IGameNotification"/>
public sealed class GameNotification : IGameNotification
{
    public int? Id { get; set; }
    public string Title { get; set; } = "";
    public string Body { get; set; } = "";
    public string? Subtitle { get; set; }
    public string? Data { get; set; }
    public string? Group { get; set; }
    public int? BadgeNumber { get; set; }
    public bool ShouldAutoCancel { get; set; }
    public DateTimeOffset? DeliveryTime { get; set; }
    public bool Scheduled { get; set; }
    public string? SmallIcon { get; set; }
    public string? LargeIcon { get; set; }
}

public sealed class PendingNotification(IGameNotification notification)
{
    public IGameNotification Notification { get; } = notification;
    /// <summary>It is scheduled anew after the player's return has cleared it.</summary>
    public bool Reschedule { get; set; }

    /// <summary>
    /// The "u" format converts to UTC, so 12:00 at +02:00 prints as 10:00 with a Z; a null time
    /// leaves the place empty.
    /// </summary>
    public override string ToString() => $"{Notification.Id} ({Notification.Group}) at {Notification.DeliveryTime:u}";
}
