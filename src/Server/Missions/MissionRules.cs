using Quillfen.Stratum.Data;

namespace Server.Missions;

/// <summary>One mission of server.json. Its map and its opponent's name stand in the clients' "missions".</summary>
sealed class MissionRules : IData
{
    /// <summary>Never shuffled: the first four are the hand.</summary>
    [DataName("deck")] public string[] deck = [];
    /// <summary>What the first win brings.</summary>
    [DataName("rating")] public int rating = 0;
    [DataName("prize")] public string[] prize = [];
    [DataName("script")] public ScriptLine[] script = [];
}
