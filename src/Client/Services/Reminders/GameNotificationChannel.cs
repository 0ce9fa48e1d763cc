namespace Halden.Services.Reminders;

public static class PushNotificationChannels
{
    public const string other = "other", backToGame = "back_to_game";
}

/// <summary>A kind of notification, with how a phone should present it. A desktop presents all alike.</summary>
public sealed record GameNotificationChannel(
    string Id, string Name, string Description,
    bool ShowsBadge = true, bool ShowLights = false, bool Vibrates = true, bool HighPriority = false,
    bool PopsUp = true, bool IsPublicOnLockScreen = true, int[]? VibrationPattern = null);
