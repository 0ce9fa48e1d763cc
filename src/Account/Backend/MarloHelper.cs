using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Backend;

/// <summary>The backend client's one live manager, its log and its JSON.</summary>
public static class MarloHelper
{
    public const string LOG_TAG = "MarloManager";

    // Each thread may play a game of its own; so tests run side by side.
    [field: ThreadStatic] public static IMarloManager? Instance { get; internal set; }
    [field: ThreadStatic] public static bool InstanceIsDestroyed { get; internal set; }

    public static void Log(string message, LogLevel level = LogLevel.Info) => LogManager.Instance.Log(LOG_TAG, level, message);

    public static string Serialize(object value) => MarloJsonSerializer.Instance.SerializeString(value);
    public static JObject SerializeToJObject(object value) => MarloJsonSerializer.Instance.SerializeJTree(value);
    public static void Populate(JToken token, object target) => MarloJsonSerializer.Instance.Populate(token, target);
    public static T? Deserialize<T>(JToken token) => MarloJsonSerializer.Instance.Read<T>(token);
    public static T? Deserialize<T>(string text) => MarloJsonSerializer.Instance.Deserialize<T>(text);
}
