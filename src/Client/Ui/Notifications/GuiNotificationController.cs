/*
 * Keeps the marked ids in a dictionary and writes all of it as JSON to the preferences at each
 * change. Initialize has to run first, because it replaces the dictionary with the stored one.
 * Only the presence of an id counts.
 */
using Engine;
using Newtonsoft.Json;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Ui.Notifications;

/// <summary>Remembers what is new for the player, also over restarts, until he has seen it.</summary>
public sealed class GuiNotificationController : IInitializable, IDefaultBindGlobal
{
    const string key = "ui_notifications";

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly Preferences preferences = null!;
    Dictionary<string, Notification> notifications = [];

    public void Initialize()
    {
        // Without a stored entry the default gives an empty dictionary, as does a stored JSON
        // null; malformed JSON throws.
        notifications = JsonConvert.DeserializeObject<Dictionary<string, Notification>>(preferences.GetText(key, "{}")) ?? [];
        EngineConsole.Log($"Loaded {notifications.Count} UI notifications");
    }

    public bool GetNotification(string notificationId) => notifications.ContainsKey(notificationId);

    public void CreateNotification(string notificationId)
    {
        // Marking an id twice leaves one mark. Unlike a deletion, this triggers no event.
        notifications[notificationId] = new();
        Save();
    }

    public void DeleteNotification(params IEnumerable<string> notificationIds)
    {
        string[] ids = [.. notificationIds];
        // Count calls Remove for each id and counts those that had a mark; if none had, nothing is
        // saved or announced.
        if (ids.Count(notifications.Remove) == 0) return;
        Save();
        eventDispatcher.Trigger(new OnGuiNotificationChanged(ids));
    }

    void Save()
    {
        preferences.Set(key, JsonConvert.SerializeObject(notifications));
        preferences.Save();
    }

    /// <summary>A mark; it holds nothing as yet.</summary>
    sealed class Notification;
}
