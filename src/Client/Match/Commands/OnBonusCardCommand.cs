using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>A card on top of the hand, to be played once.</summary>
[CommandData("xclient.bonus.card")]
public sealed class OnBonusCardCommand : IData
{
    [DataName("card_id")] public CardId cardId;
    /// <summary>What gave the card.</summary>
    [DataName("source_uid")] public EntityId sourceEntityId;
}
