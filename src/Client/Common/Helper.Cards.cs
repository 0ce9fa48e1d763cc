/*
 * Turns card data into the texts and colours that the interface shows. FormatTowerDescription
 * takes the localized description and fills its %name% placeholders in stages, first those common
 * to cards and then those of the modules that a tower has. FormatPropertyValue joins the three
 * pieces of a detail line, and the remaining methods map enum values and colours. None of them
 * keeps state; the localization service is handed in by the caller.
 */
using Halden.Combat.Modules;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Quillfen.Stratum.Data;
using SkiaSharp;

namespace Halden.Common;

public static partial class Helper
{
    /// <summary>The card's description with its numbers at a level.</summary>
    public static string FormatTowerDescription(LocalizationService localizationService, ICard card, int level)
    {
        string text = localizationService.LocalizedOrKey($"card_{card.Id}_desc")
            .Replace("%mana%", $"{card.RequiredMana}")
            .Replace("%size%", $"{card.GetBuildSize()}");
        // Other cards have no modules to ask, so they are done once mana and size are filled in.
        if (card is not TowerModel tower) return text;
        if (tower.GetModule<VictimModule>() is { } victim) text = Fill(text, ("hp", victim.GetMaxHealth(level)));
        // Attack radius counts from the tower's centre, and display_range takes off half the
        // tower's size: radius 5 and size 2 give 5 - 1 = 4. The rate_rev value is the reciprocal
        // of the rate, so a rate of 0.5 shows as 2.
        if (tower.GetModule<IAttacker>() is { } attacker)
            text = Fill(text,
                ("damage", attacker.GetDamage(level).Sum()), ("range", attacker.AttackRadius), ("display_range", attacker.AttackRadius - .5f * tower.Size),
                ("rate", attacker.FireRate), ("rate_rev", 1 / attacker.FireRate));
        // A placeholder is filled only if its module is present; %spawn_delay% in the text of a
        // tower without a spawner stays there as written.
        if (tower.GetModule<ISpawner>() is { } spawner)
            text = Fill(text,
                ("spawn_amount", spawner.Amount), ("spawn_start_delay", spawner.StartDelay),
                ("spawn_delay", spawner.Delay), ("spawn_interval", spawner.Interval));
        return text;

        static string Fill(string text, params ReadOnlySpan<(string Name, float Value)> values)
        {
            // At most two decimals are kept and trailing zeros dropped: 2.50 becomes 2.5 and 3
            // stays 3. The decimal sign follows the current culture.
            foreach (var (name, value) in values) text = text.Replace($"%{name}%", value.ToString("0.##"));
            return text;
        }
    }

    /// <summary>What a card acts on, in the player's language.</summary>
    public static string GetDisplayEntityPropertyType(LocalizationService localizationService, PropertyTargetEnum target) => target switch
    {
        PropertyTargetEnum.Nexus => localizationService.LocalizedOrKey("property_type_nexus"),
        PropertyTargetEnum.Tower => localizationService.LocalizedOrKey("property_type_tower"),
        PropertyTargetEnum.Pawns => localizationService.LocalizedOrKey("property_type_unit"),
        PropertyTargetEnum.Earth => localizationService.LocalizedOrKey("property_type_earth"),
        PropertyTargetEnum.Air => localizationService.LocalizedOrKey("property_type_air"),
        PropertyTargetEnum.EarthAir => localizationService.LocalizedOrKey("property_type_earth_air"),
        PropertyTargetEnum.Spell => localizationService.LocalizedOrKey("property_type_spell"),
        PropertyTargetEnum.All => localizationService.LocalizedOrKey("property_type_all"),
        _ => $"{target}",
    };

    /// <summary>The value of a line of a card's details with what stands around it.</summary>
    public static string FormatPropertyValue(DefaultEntityProperty property, int level, LocalizationService localizationService)
    {
        // Prefix, value and suffix each go through localization, so a value may itself be a text
        // key. Empty pieces are left out without a lookup.
        string Localize(string? key) => string.IsNullOrEmpty(key) ? "" : localizationService.LocalizedOrKey(key);
        return Localize(property.Prefix) + Localize(property.GetValue(level)) + Localize(property.Suffix);
    }

    /// <summary>
    /// SKColorF counts each channel from 0 to 1, and the cast brings it to bytes, so 1 becomes 255.
    /// </summary>
    public static SKColor ToColor(Rgba color) => (SKColor)new SKColorF(color.R, color.G, color.B, color.A);

    /// <summary>
    /// A currency without a colour of its own is drawn in white.
    /// </summary>
    public static SKColor GetCurrencyColor(CurrencyTypeEnum currency) => currency switch
    {
        CurrencyTypeEnum.Hard => Colors.Hard,
        CurrencyTypeEnum.Soft => Colors.Soft,
        _ => SKColors.White,
    };
}
