namespace Halden.Services.Ads;

/// <summary>Whether a film can be shown may have changed: whoever offers one asks <see cref="AdsService"/> again.</summary>
public sealed class OnAdsRewardedViewUpdated;
