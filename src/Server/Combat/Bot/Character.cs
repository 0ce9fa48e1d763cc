namespace Server.Combat.Bot;

/// <summary>One of the toys that the server plays as, the way that a player meets it in one match.</summary>
public sealed record Character(string Name, int Rating, string[] Deck);
