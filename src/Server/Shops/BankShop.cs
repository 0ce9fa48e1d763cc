using Halden.Shops.Offers;
using Server.Host;

namespace Server.Shops;

/// <summary>The shop of the menu. It has no goods yet.</summary>
sealed class BankShop
{
    /// <summary>The end of a match waits for the commit of this command.</summary>
    [Answers]
    void Send(ForceSyncBankCommand _) { }
}
