/*
 * Brings the card collection from the server, and asks the server for an upgrade or for a new
 * sync.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Data.Inventory;

/// <summary>All cards of the game, those at level 0 too.</summary>
[CommandData("xclient.sync.cards")]
public sealed class OnSyncCardsCommand : IData
{
    /// <summary>
    /// The key is the card's name, from which UserCardsController makes the CardId.
    /// </summary>
    [DataName("data")] public Dictionary<string, CardData> data = [];

    public sealed class CardData : IData
    {
        [DataName("exp")] public int exp;
        [DataName("level")] public int level;
        [DataName("locked")] public bool locked;
    }
}

/// <summary>
/// Sent only for a card whose level is not 0 before the upgrade.
/// </summary>
[CommandData(BackEnum.Game, "xserver.card_levelup")]
public sealed class CardLevelUpCommand : IData
{
    [DataName("name")] public CardId cardId;
}

/// <summary>Asks for <see cref="OnSyncCardsCommand"/>.</summary>
[CommandData(BackEnum.Game, "xserver.sync_cards")]
public sealed class ForceSyncCardsCommand : IData;
