/*
 * Asks the game server to exchange currency by the package's id.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Exchanger;

[CommandData(BackEnum.Game, "xserver.currency_exchange")]
public sealed class PurchaseCurrencyCommand : IData
{
    [DataName("package")] public string packageId = "";
}
