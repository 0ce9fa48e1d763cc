namespace Quillfen.Kinlay.Backend;

/// <param name="Id">As "USD".</param>
/// <param name="ExchangeRate">How many units of the default currency one unit is worth.</param>
public sealed record MarloPaymentCurrency(string? Id, double ExchangeRate)
{
    public bool IsVirualSocialCurrency => Id?.StartsWith('_') ?? false;
}

public static class MarloPaymentPriceRounder
{
    /// <summary>To hundredths, halves to the even neighbour.</summary>
    public static double RoundPrice(double price) => Math.Round(price * 100) / 100;
}

public static class MarloPaymentItemType
{
    public const string INAPP = "inapp", SUBSCRIPTION = "subs";
}
