namespace Halden.Ui.Notifications;

/// <summary>Marks have gone; some of the ids may never have had one.</summary>
public sealed record OnGuiNotificationChanged(params string[] NotificationIds);
