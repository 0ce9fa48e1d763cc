/*
 * Defines the messages that change a player's ratings, language, rewards, cards, level and biomes
 * for a developer, all bound to the game backend. Those with a payload take it in the primary
 * constructor and add a parameterless one that starts from 0, an empty text or an empty array.
 */
using Halden.Data;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Developer.Commands;

/// <summary>
/// The three rating commands share the payload key "value", so only the command name tells them
/// apart.
/// </summary>
[CommandData(BackEnum.Game, "xserver.dev_set_rating")]
public sealed class DebugSetRatingCommand(int value) : IData
{
    [DataName("value")] public int value = value;

    public DebugSetRatingCommand() : this(0) { }
}

[CommandData(BackEnum.Game, "xserver.dev_set_max_reached_rating")]
public sealed class DebugSetMaxReachedRating(int value) : IData
{
    [DataName("value")] public int value = value;

    public DebugSetMaxReachedRating() : this(0) { }
}

[CommandData(BackEnum.Game, "xserver.dev_set_fallproof_rating")]
public sealed class DebugSetFallproofRating(int value) : IData
{
    [DataName("value")] public int value = value;

    public DebugSetFallproofRating() : this(0) { }
}

[CommandData(BackEnum.Game, "xserver.dev_change_lang")]
public sealed class DebugSetLanguageCommand(string lang) : IData
{
    [DataName("lang")] public string lang = lang;

    public DebugSetLanguageCommand() : this("") { }
}

[CommandData(BackEnum.Game, "xserver.dev_apply_rewards")]
public sealed class DebugApplyRewardsCommand(ItemData[] rewards) : IData
{
    /// <summary>The source of an item that the client has added to its mirror by itself. The server does not send it back.</summary>
    public const string Mirrored = "dev_mirrored";

    /// <summary>
    /// The key sent is always an array, even for one item.
    /// </summary>
    [DataName("rewards")] public ItemData[] rewards = rewards;

    public DebugApplyRewardsCommand() : this([]) { }
    /// <summary>
    /// Wraps a single item in an array of one, so both forms travel alike.
    /// </summary>
    public DebugApplyRewardsCommand(ItemData reward) : this([reward]) { }
}

[CommandData(BackEnum.Game, "xserver.dev_cards_unlock")]
public sealed class DebugCardsUnlockCommand : IData;

[CommandData(BackEnum.Game, "xserver.dev_reset_player_level")]
public sealed class DebugResetPlayerLevelCommand : IData;

[CommandData(BackEnum.Game, "xserver.dev_reset_biomes")]
public sealed class DebugRecalcBiomesCommand : IData;
