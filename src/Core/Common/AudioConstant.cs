/*
 * Gathers the texts by which audio preferences and sounds are looked up, so that callers share one
 * spelling. The values count, not the names of the constants, and the two can differ:
 * towerDestroyKey is "tower_dead" and smallWin is "win_small". As constants they are copied into
 * the assemblies that use them, which must be rebuilt when a value changes.
 */
namespace Halden.Common;

/// <summary>Preferences and sounds of the audio controller.</summary>
public static class AudioConstant
{
    /// <summary>
    /// Changing one of these texts would leave a preference saved under the old text unfound.
    /// </summary>
    public const string enableSoundKey = "EnableSoundKey", enableMusicKey = "EnableMusicKey";

    public const string buttonClick = "button_click", tabChange = "tab_change", switchFlip = "switch_flip";
    public const string windowOpen = "window_open", windowClose = "window_close";
    public const string cardPick = "card_pick", cardPut = "card_put", cardRefused = "card_refused", hintGood = "hint_good", hintBad = "hint_bad";
    public const string towerBuildKey = "tower_build", towerDestroyKey = "tower_dead", towerActivate = "tower_activate";
    public const string battleStartKey = "battle_start", battleVictoryKey = "battle_victory", battleDrawKey = "battle_draw", battleDefeatKey = "battle_defeat";
    public const string nexusChangeKey = "nexus_change", manaChange = "mana_change";
    public const string timerTick = "timer_tick", steps = "steps", wings = "wings";
    public const string chestOpen = "chest_open", coinsFly = "coins_fly", gemsFly = "gems_fly";
    public const string cardCommon = "card_common", cardRare = "card_rare", cardEpic = "card_epic";
    public const string levelUp = "level_up", upgrade = "upgrade", message = "message";
    public const string reelTurn = "reel_turn", reelStop = "reel_stop", smallWin = "win_small", largeWin = "win_large", windUp = "wind_up";
    public const string derelictPlayer = "drelict_player", derelictEnemy = "drelict_enemy";
}
