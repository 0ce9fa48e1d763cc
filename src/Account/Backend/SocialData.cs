using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Backend;

/// <summary>The player, what can be bought, and what the account library needs for its session.</summary>
public interface ISocialData<out TUser, out TProduct, out TItem>
    where TUser : MarloUser where TProduct : IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem
{
    TUser? User { get; }
    IPaymentData<TProduct, TItem>? Payment { get; }
    /// <summary>Credentials.</summary>
    JObject? Auth { get; set; }
}

public sealed class SocialData<TUser, TProduct, TItem> : ISocialData<TUser, TProduct, TItem>
    where TUser : MarloUser where TProduct : IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem
{
    public TUser? User { get; set; }
    public PaymentData<TProduct, TItem>? Payment { get; set; }
    public JObject? Auth { get; set; }

    IPaymentData<TProduct, TItem>? ISocialData<TUser, TProduct, TItem>.Payment => Payment;
}
