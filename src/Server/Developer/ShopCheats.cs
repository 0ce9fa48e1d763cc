using Halden.Developer.Commands;
using Server.Content;
using Server.Host;
using Server.Players;
using Server.Shops;
using Server.Slots;

namespace Server.Developer;

/// <summary>Sets up the shops and the toy machine for the sender.</summary>
sealed class ShopCheats(
    PvpShop pvpShop, SlotMachine slotMachine, Jackpot jackpot, SpecialOffers offers, PlayerStore players, GameContent content)
{
    const int mostExp = 1_000_000;

    [Answers, DeveloperOnly]
    void SetPvpShopExp(DebugSetPvPShopExp command, Client client)
    {
        if (command.exp is < 0 or > mostExp) throw new Refusal($"Experience is from 0 to {mostExp}, not {command.exp}");
        pvpShop.SetExp(client, command.exp);
    }

    [Answers, DeveloperOnly]
    void SetSlotPattern(DebugSetSlotPatternCommand command, Client client) =>
        slotMachine.SetNextPattern(client.Player, command.patternId);

    [Answers, DeveloperOnly]
    void ListOffers(DebugGetAllOffersCommand _, Client client) => client.Send(new OnDebugAllOffersCommand { offers = [.. offers.Ids] });

    [Answers, DeveloperOnly]
    void ActivateOffer(DebugActivateOfferCommand command, Client client) =>
        offers.Activate(client, command.offerId, forgetsPurchase: command.isResetBuyedCount);

    /// <summary>Each draw of this server is independent of the last, and nothing decays. These two counters are all that it has.</summary>
    [Answers, DeveloperOnly]
    void ShowCounters(GetGachaValuesCommand _, Client client) => client.Send(new OnGachaValuesCommand
    {
        data =
        {
            ["wins_since_last_chest"] = new() { value = players.Get(client.Player).Wins % Math.Max(1, content.Rules.match.winsForAChest) },
            ["jackpot"] = new() { value = jackpot.Value },
        },
    });
}
