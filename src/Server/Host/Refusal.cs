namespace Server.Host;

/// <summary>A command that the rules forbid: the client is told why, and nothing of it remains.</summary>
/// <param name="textKey">Names the reason in the game's texts, for a refusal that an honest player can meet.</param>
public sealed class Refusal(string message, string? textKey = null) : Exception(message)
{
    public string? TextKey => textKey;

    /// <summary>Sends the truth to a client that has changed its mirror without waiting. It runs when the turn has been undone.</summary>
    public Action<Client>? Correction { get; init; }
}
