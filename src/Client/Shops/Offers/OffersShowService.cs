using System.Globalization;
using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Shops.Offers;

/// <summary>Sees to it that offers do not show themselves too often. The times are Unix seconds, kept over restarts.</summary>
public sealed class OffersShowService : IService
{
    const string savePrefixPrefKey = "offers_show_", saveGlobalPrefKey = "offers_common_show";
    /// <summary>Seconds. Who has to wait longer has shown an offer while the computer's clock was ahead.</summary>
    const long longestCooldown = 30 * 24 * 3600;

    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly Clock clock = null!;

    int globalCooldown;

    long Now => clock.Utc.ToUnixTimeSeconds();

    public async Task LoadService(CancellationToken token) =>
        globalCooldown = (await gameDictionaryFactory.SpawnAsync<OffersCommonData>("monetization", token)).Data.offersPopupCooldown;

    public void RegisterShow(ShopSpecialOfferModel model)
    {
        Save(savePrefixPrefKey + model.Id, Now + model.PopupCooldown);
        Save(saveGlobalPrefKey, Now + globalCooldown);
    }

    public bool IsCommonCooldownExpired() => IsExpired(saveGlobalPrefKey);
    public bool IsOfferCooldownExpired(string offerId) => IsExpired(savePrefixPrefKey + offerId);

    public void Save(string key, long showTime)
    {
        preferences.Set(key, showTime.ToString(CultureInfo.InvariantCulture));
        preferences.Save();
    }

    public bool TryLoad(string key, out long showTime) =>
        long.TryParse(preferences.GetText(key), NumberStyles.Any, CultureInfo.InvariantCulture, out showTime);

    bool IsExpired(string key) => !TryLoad(key, out long showTime) || showTime < Now || showTime > Now + longestCooldown;
}
