using Halden.Common;
using Halden.Shops.Offers;
using Server.Host;
using Server.Players;

namespace Server.Payments;

/// <summary>
/// The game's half of a purchase for money. Its transaction stays open until <see cref="PaymentBackend"/> has seen a receipt.
/// Nobody tells the server of a cancelled payment: the next purchase rolls the waiting one back.
/// </summary>
public sealed class Purchases(PaymentStore store, Rewards rewards, Clients clients)
{
    readonly Dictionary<Client, Waiting> waiting = [];

    /// <summary>A player is about to pay for an offer. A refusal stops him.</summary>
    public event Action<PlayerId, string>? Paying;

    /// <summary>A player has paid for an offer. That may be long after it has ended, and he may be away.</summary>
    public event Action<PlayerId, string>? Paid;

    /// <summary>Called by the method that answers the purchase, after its own checks; no commit follows when that returns.</summary>
    public void Begin(Client client, Order order)
    {
        int id = store.Add(client.Player, order);
        client.Send(new OnPaymentRequestAccepted { product = order.Product, offerId = order.OfferId, paymentId = (uint)id });
        waiting[client] = new(id, client.KeepTransactionOpen());
    }

    /// <summary>Lets a payment go to the store, unless a feature refuses it.</summary>
    public void Admit(Payment payment) => Paying?.Invoke(payment.Player, payment.OfferId);

    /// <summary>Gives the goods to whoever began the payment: as a gift, which he gets at once when he is at home.</summary>
    public void Complete(Payment payment, string orderId)
    {
        store.MarkPaid(payment.Id, orderId);
        var client = clients.Find(payment.Player);
        rewards.GiveAtHome(payment.Player, payment.Goods);
        if (client is { IsAtHome: true }) rewards.HandOutGifts(client);
        if (client != null) Confirm(client, payment);
        Paid?.Invoke(payment.Player, payment.OfferId);
    }

    void Confirm(Client client, Payment payment)
    {
        if (waiting.GetValueOrDefault(client) is not { Transaction.IsOpen: true } purchase || purchase.PaymentId != payment.Id) return;
        // The client would add the contents to the rewards that it shows, so they stay empty.
        client.Send(new OnBuyOfferConfirmCommand { offer = new() { id = payment.OfferId } });
        purchase.Transaction.Commit();
    }

    [AtLeave]
    void Forget(Client client) => waiting.Remove(client);

    sealed record Waiting(int PaymentId, OpenTransaction Transaction);
}
