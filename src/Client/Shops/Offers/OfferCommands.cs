using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

/// <summary>Asks for the special offers. It is the last question of a client that comes home.</summary>
[CommandData(BackEnum.Game, "xserver.sync_offers")]
public sealed class ForceSyncOffersCommand : IData;

/// <summary>Asks for the goods of the shop.</summary>
[CommandData(BackEnum.Game, "xserver.sync_store")]
public sealed class ForceSyncBankCommand : IData;
