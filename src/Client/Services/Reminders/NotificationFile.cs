using Engine;
using Newtonsoft.Json;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Reminders;

/// <summary>Notifications in a file of the player's, which is there only while it holds any. Losing them is no harm.</summary>
public sealed class NotificationFile(PlayerFolder folder, string name)
{
    public List<IGameNotification> Read() =>
        [.. folder.Load(name, text => JsonConvert.DeserializeObject<GameNotification?[]>(text) ?? [])?.OfType<GameNotification>() ?? []];

    public void Write(IReadOnlyCollection<IGameNotification> notifications)
    {
        try
        {
            if (notifications.Count > 0) folder.WriteText(name, JsonConvert.SerializeObject(notifications));
            else folder.Delete(name);
        }
        catch (IOException error)
        {
            EngineConsole.LogWarning($"{name} cannot be written: {error.Message}");
        }
    }
}
