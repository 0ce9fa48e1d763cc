using System.Globalization;
using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Shops.Offers;

/// <summary>Sees to it that offers do not show themselves too often.</summary>
public sealed class OffersShowService : IService
{
    const string savePrefixPrefKey = "offers_show_", saveGlobalPrefKey = "offers_common_show";

    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly Clock clock = null!;

    int globalCooldown;

    public async Task LoadService(CancellationToken token) =>
        globalCooldown = (await gameDictionaryFactory.SpawnAsync<OffersCommonData>("monetization", token)).Data.offersPopupCooldown;

    /// <param name="popupCooldown">Seconds until this offer may show itself again.</param>
    public void RegisterShow(string offerId, int popupCooldown)
    {
        Save(savePrefixPrefKey + offerId, popupCooldown);
        Save(saveGlobalPrefKey, globalCooldown);
        preferences.Save();
    }

    public bool IsCommonCooldownExpired() => IsExpired(saveGlobalPrefKey);
    public bool IsOfferCooldownExpired(string offerId) => IsExpired(savePrefixPrefKey + offerId);

    void Save(string key, int cooldown) => preferences.Set(key, (Now + cooldown).ToString(CultureInfo.InvariantCulture));

    bool IsExpired(string key) => !long.TryParse(preferences.GetText(key), CultureInfo.InvariantCulture, out long end) || end < Now;

    long Now => clock.Utc.ToUnixTimeSeconds();
}
