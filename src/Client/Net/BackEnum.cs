namespace Halden.Net;

/// <summary>The kinds of servers that answer commands. The lobby is the server of a match.</summary>
public enum BackEnum
{
    Unknown = 0,
    Game = 1,
    UserInfo = 3,
    Lobby = 4,
    Jackpot = 5,
    Guilds = 6,
}
