using Engine;
using Newtonsoft.Json;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Reminders;

/// <summary>Notifications in a file of the player's, which is there only while it holds any. Losing them is no harm.</summary>
public sealed class NotificationFile(PlayerFolder folder, string name)
{
    /// <summary>What could not be stored. It counts until the program ends, or a shown reminder would come again and again.</summary>
    IReadOnlyCollection<IGameNotification>? unsaved;

    public List<IGameNotification> Read() => [.. unsaved ?? folder.Load(name, Parse) ?? []];

    public void Write(IReadOnlyCollection<IGameNotification> notifications)
    {
        try
        {
            if (notifications.Count > 0) folder.WriteText(name, JsonConvert.SerializeObject(notifications));
            else folder.Delete(name);
            unsaved = null;
        }
        catch (IOException error)
        {
            unsaved = [.. notifications];
            EngineConsole.LogWarning(error.Message);
        }
    }

    static IGameNotification[] Parse(string text) => [.. (JsonConvert.DeserializeObject<GameNotification?[]>(text) ?? []).OfType<GameNotification>()];
}
