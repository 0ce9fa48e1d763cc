/*
 * Holds what the data files say about a chest. Fields with a data name describe its looks, while
 * Parse gathers the drop rules from all lots into GenerateRewards, merging those that concern the
 * same thing.
 */
using Halden.Data;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Cards.Chests;

/// <summary>A chest in the data files: how it looks, and what may lie in it.</summary>
public sealed class ChestsData : IData, ICustomData
{
    [DataName("client/icon")] public string? icon;
    [DataName("client/opened_icon")] public string? openedIcon;
    /// <summary>The key of its model.</summary>
    [DataName("client/preview")] public string? preview;
    [DataName("client/name")] public string? name;
    [DataName("client/desc")] public string? description;
    [DataName("client/main_highlight_color")] public Rgba mainHighlightColor = Rgba.White;
    [DataName("client/second_highlight_color")] public Rgba secondHighlightColor = Rgba.White;

    /// <summary>One rule for each currency and each rarity: what all lots together may bring.</summary>
    [DataName("_drop_rule", Ignore = true)] public GenerateRewardData[] GenerateRewards { get; private set; } = [];

    public void Parse(DataParser parser, JToken token)
    {
        // Keyed by type and the rule's own key, and kept in order of first occurrence, so the
        // result follows the data file.
        var rules = new OrderedDictionary<(RewardTypeEnum, string), GenerateRewardData>();
        // Without any lots the loop doesn't run and the rules end up empty.
        foreach (var item in token.SelectTokens("_drop_rule.lots[*].items[*]"))
        {
            if (parser.Parse<GenerateRewardData>(item) is not { } rule) continue;
            // Checked before merging, so a rule without amounts never reaches Add.
            if (rule.amount.Length == 0)
            {
                EngineConsole.LogError($"Failed to parse generate reward data:\n{item}");
                continue;
            }
            if (rule.Key is not { } key)
            {
                EngineConsole.LogError($"Failed to parse chest data: Not supported type {rule.type}\n{item}");
                continue;
            }
            if (rules.TryGetValue((rule.type, key), out var known)) known.Add(rule);
            else rules.Add((rule.type, key), rule);
        }
        // Brings rules of one type together without reordering them otherwise: currency, card,
        // currency becomes both currencies, then the card.
        GenerateRewards = [.. rules.Values.GroupBy(rule => rule.type).SelectMany(rules => rules)];
    }
}
