using Newtonsoft.Json;

namespace Quillfen.Kinlay.Backend;

/// <summary>The player has asked for the removal of all data, and it is under way.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class GdprRemoveUserError : MarloAuthorizeJsonError
{
    [JsonProperty("remove_seconds_left")] public int RemoveSecondsLeft { get; private set; }
    public DateTime RemoveDate => DateTimeOffset.FromUnixTimeSeconds(Seconds).LocalDateTime;

    [JsonProperty("remove_date")] int Seconds { get; set; }
}
