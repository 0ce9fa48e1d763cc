using Halden.Common;

namespace Halden.Pve.Pause;

/// <summary>The card of a camp that has fallen.</summary>
/// <param name="IsNew">It fell in this match.</param>
public sealed record PauseCardModel(CardId CardId, bool IsOpened, bool IsNew);
