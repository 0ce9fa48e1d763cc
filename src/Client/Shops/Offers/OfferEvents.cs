namespace Halden.Shops.Offers;

/// <summary>Offers of the bank have gone or changed. An id may stand in both lists; then it has gone.</summary>
public sealed record OnBankUpdated(string[] RemovedItems, string[] UpdatedItems);

/// <summary>A group has got its end time, and perhaps new offers with it.</summary>
public sealed record OnOfferGroupStateUpdated(string GroupId);

/// <summary>The special offers were replaced.</summary>
public sealed class OnSpecialOffersSync;
