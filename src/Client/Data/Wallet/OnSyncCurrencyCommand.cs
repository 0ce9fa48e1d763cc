/*
 * Carries balances from the server, keyed by currency, which WalletController stores.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Data.Wallet;

[CommandData("xclient.sync.currency")]
public sealed class OnSyncCurrencyCommand : IData
{
    [DataName("data")] public Dictionary<CurrencyTypeEnum, long> data = [];
}
