/*
 * Picks the sound for a reward and plays it through the audio controller: hard currency gets the
 * gem sound and any other currency the coin sound, while a card goes by rarity, with whatever is
 * neither epic nor rare sounding common.
 */
using Halden.Common;
using Halden.Data;
using Halden.Services.Audio;

namespace Halden.Cards.Rewards;

/// <summary>How rewards sound when they appear.</summary>
static class RewardSounds
{
    public static void PlayCurrency(this AudioController audio, CurrencyTypeEnum currency) =>
        audio.PlaySound(currency == CurrencyTypeEnum.Hard ? AudioConstant.gemsFly : AudioConstant.coinsFly);

    public static void PlayCard(this AudioController audio, CardRarityEnum rarity) => audio.PlaySound(rarity switch
    {
        CardRarityEnum.Epic => AudioConstant.cardEpic,
        CardRarityEnum.Rare => AudioConstant.cardRare,
        _ => AudioConstant.cardCommon,
    });
}
