namespace Halden.Guilds;

/// <summary>The player's guild, or the recommended ones, have been loaded anew.</summary>
public sealed class OnUserGuildUpdated;

public sealed record OnGuildChatMessageReceived(long MessageId);

/// <summary>A stored message has got another text.</summary>
public sealed record OnGuildChatMessageChanged(long MessageId);

public sealed record OnGuildChatMessageDelete(long MessageId);
