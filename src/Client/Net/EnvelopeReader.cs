/*
 * Turns a package's JSON text into an object with Newtonsoft, and gives null after a line in the
 * log when the body is empty or the text yields no object.
 */
using Newtonsoft.Json;
using Quillfen.Network.Messages;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

static class EnvelopeReader
{
    /// <summary>Texts stay texts, also those that look like dates.</summary>
    static readonly JsonSerializerSettings settings = new() { DateParseHandling = DateParseHandling.None };

    public static T? Read<T>(MessageData data) where T : class
    {
        if (data.Body.IsEmpty)
        {
            EngineConsole.LogError($"Got package w/cmd_id {data.MessageName} without data");
            return null;
        }
        string text = data.Text;
        // The text "null" gives null and is logged below; malformed JSON throws to the caller
        // instead.
        var read = JsonConvert.DeserializeObject<T>(text, settings);
        if (read == null) EngineConsole.LogError($"Problems with serialization of QvMessage: {text}");
        return read;
    }
}
