using Quillfen.Network.Messages;

namespace Quillfen.Network.Fronts;

/// <summary>An open connection to a back: its channel and its name.</summary>
public sealed record WConnectionEntry(ushort channelId, string backStringId, WMessageConnection connection);
