/*
 * Sells a package from the exchange catalogue through Rewards, refusing when the slots are not
 * unlocked or the package id is unknown.
 */
using Halden.Shops.Exchanger;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Slots;

/// <summary>Sells the toy machine's tokens for coins.</summary>
sealed class Exchanger(Rewards rewards, Unlocks unlocks, GameContent content)
{
    readonly ExchangeData catalogue = content.Record<ExchangeData>("exchange");

    [Answers]
    void Exchange(PurchaseCurrencyCommand command, Client client)
    {
        if (!unlocks.Has(client.Player, "slots")) throw new Refusal("The toy machine is not open yet");
        var package = catalogue.packages?.GetValueOrDefault(command.packageId)
            ?? throw new Refusal($"There is no package '{command.packageId}'");
        // These items belong to the catalogue and are marked in place before the sale gets them; a
        // repeat writes the same id.
        foreach (var item in package.rewards) item.source = command.packageId;
        rewards.Sell(client, package.price, package.rewards);
    }
}
