/*
 * Declares the console's functions as one table and holds the helpers that their actions share.
 * GetFunctions makes new Widget objects on each call; an entry joins a group, a name, a
 * description and an optional icon, and usually the method that is to run with the developer's
 * answer. Many of those methods first test the state of the game with Needs, NeedsMenu or
 * NeedsMatch, then hand a command to the server through Send. Those with no visible result can
 * report through Say.
 */
using Engine;
using Halden.App.States;
using Halden.Match;
using Halden.Net;
using Halden.Services.Localization;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Developer.Panel.DebugView.Groups;

namespace Halden.Developer.Panel;

// The table of functions. Their actions are in the files of their groups.
public sealed partial class DebugView
{
    /// <summary>
    /// Two forms of icon name stand side by side: bare keys and full asset paths. The two paths
    /// have to match the folders and file names that FindSmallIcon and FindLargeIcon answer for.
    /// </summary>
    const string
        ratingIcon = "meta_trophy_road_leaderboard", survivalIcon = "meta_trophy_road_pve_survival", slotsIcon = "meta_trophy_road_slots",
        moneyIcon = "Assets/Sprites/GUI_default/icon/128/currency_soft.png", cardsIcon = "Assets/Sprites/GUI_default/icon/256/cards_common.png";

    /// <summary>
    /// These services serve the actions throughout the class, not only the helpers below:
    /// debugPresenter, for one, is used by Training to close the console.
    /// </summary>
    [ZInject] readonly DebugPresenter debugPresenter = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly LocalizationService localization = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;

    /// <summary>Names are unique: search and history go by them.</summary>
    public IEnumerable<Widget> GetFunctions() =>
    [
        new IntegerWidget(profile, "Set Rating", About("rating"), ratingIcon, SetRating, defaultValue: 1300),
        new IntegerWidget(profile, "Set Max Rating", About("max_rating"), ratingIcon, SetMaxRating, defaultValue: 1300),
        new IntegerWidget(profile, "Set Fallproof Rating", About("fallproof"), null, SetFallProofRating, defaultValue: 1300),
        new SetMoneyWidget(profile, "Set Money", About("money"), moneyIcon),
        new ButtonsWidget(profile, "Set language", About("language"), null, SetLanguage, "en-US", "ru-RU"),
        new CardListWidget(profile, "Add Card Exp", About("card_exp"), cardsIcon, AddCardExp),
        new ButtonWidget(profile, "Open All Cards", About("all_cards"), null, OpenAllCards),
        new ButtonWidget(profile, "Get Chests", About("chests"), null, GetChestReward),
        new ButtonWidget(profile, "Get jackpot in slots", About("jackpot"), null, GetJackpotSlots),
        new ButtonWidget(profile, "Open all pve regions", About("all_regions"), null, OpenAllRegions),
        new ButtonWidget(profile, "Skip pve open time", About("skip_opening"), null, SkipPveOpenTime),
        new ButtonWidget(profile, "Reset player level", About("reset_level"), null, ResetPlayerLevel),
        new ButtonWidget(profile, "Reset PvE", About("reset_survival"), survivalIcon, ResetSurvival),
        new GachaWidget(profile, "Get gacha values", About("gacha"), null),
        new ButtonWidget(profile, "Skip tutorial", About("skip_tutorial"), null, SkipTutorial),
        new IntegerWidget(profile, "Set PvP Shop Exp", About("shop_exp"), null, SetPvpShopExp, defaultValue: 200),
        new ButtonWidget(profile, "Recalc biomes", About("biomes"), null, RecalcBiomes),
        new IntegerWidget(profile, "Set pve progress", About("survival_progress"), null, SetPveProgress),
        new MapListWidget(match, "Training", About("training"), null, Training),
        new ScenarioListWidget(match, "Run Scenario", About("scenario"), null, RunScenario),
        new ButtonWidget(profile, "Get pve reward", About("survival_reward"), null, GetPveReward),
        new ButtonWidget(utilities, "Console", About("log"), null, ShowGameConsole),
        new ButtonWidget(utilities, "Debug Bubble UI", About("bubbles"), null, ShowDebugBubbleUi),
        new ButtonWidget(utilities, "Send skein", About("send_log"), null, SendFullSkein),
        new ButtonWidget(utilities, "Show hard update", About("hard_update"), null, OnShowVersionWindowHard),
        new ButtonWidget(utilities, "Show soft update", About("soft_update"), null, OnShowVersionSoftWindow),
        new ButtonWidget(utilities, "Restart", About("restart"), null, Restart),
        new ButtonWidget(utilities, "Slots", About("slots"), slotsIcon, ShowSlotsView),
        new ButtonWidget(utilities, "Test url", About("test_page"), null, OnTestUrl),
        new SlotPatternListWidget(utilities, "Set Slot Pattern", "", null, SetSlotPattern),
        new ButtonWidget(utilities, "Show gdpr window", "", null, ShowGdprWindow),
        new ButtonWidget(utilities, "Is Ads ready", About("ads_ready"), null, GetAdsReady),
        new ButtonWidget(utilities, "Show Ads video", About("ads_video"), null, ShowAdsVideo),
        new FloatWidget(utilities, "Often Notifs", "", null, OftenNotifs, defaultValue: 1 / 60f),
        new StringWidget(utilities, "Set Fog Regions", About("fog_regions"), null, SetFogRegions, "region_1, region_2", allowEmpty: true),
        new OffersListWidget(utilities, "Offers", "", null, "Reset buyed count", ActivateOffer),
        new ButtonWidget(utilities, "Sync store", "", null, ForceSyncStore),
        new ButtonWidget(utilities, "Set Ads Available", About("ads_available"), null, SetAdsAvailable),
        new ButtonWidget(utilities, "Toggle Ads Always Available", About("ads_always"), null, ToggleAdsAlwaysAvailable),
        new ButtonWidget(game, "Disable Fog [survival]", About("fog"), null, DisableFog),
        new ButtonWidget(game, "Get mana from server", About("check_mana"), null, GetManaFromServer),
        new ButtonWidget(game, "God mode PvE", About("god_mode"), null, SetGodModePve),
        new ButtonWidget(game, "Destroy Own Nexus", About("own_nexus"), null, () => DestroyNexus(isEnemy: false)),
        new ButtonWidget(game, "Destroy Enemy Nexus", About("enemy_nexus"), null, () => DestroyNexus(isEnemy: true)),
        new IntegerWidget(game, "Set Match time", About("match_time"), null, SetMatchTime, defaultValue: 1),
        new IntegerWidget(game, "Set Own Mana", About("mana"), null, SetOwnMana, defaultValue: 1),
        new ButtonWidget(utilities, "Hide debug view", About("hide"), null, HideDebugView),
        new ButtonWidget(utilities, "Show merge view", About("merge"), null, ShowMergeView),
        new ButtonWidget(guilds, "Create match", "", null, GuildCreateMatch),
        new ButtonWidget(guilds, "Cancel match", "", null, GuildCancelMatch),
        new ButtonWidget(guilds, "Join match", "", null, GuildJoinMatch),
    ];

    /// <summary>
    /// Answers for a single file of this folder and gives null for any other name, so a further
    /// icon here needs a case of its own. The name is compared with its extension and in exact
    /// case. The folder and this name together make up moneyIcon, so the constant and the test have
    /// to change together.
    /// </summary>
    [Sprites("Assets/Sprites/GUI_default/icon/128")]
    static Sprite? FindSmallIcon(string name) => name == "currency_soft.png" ? new VectorIcon("soft") : null;

    /// <summary>
    /// The counterpart for cardsIcon, whose path is this folder followed by "cards_common.png".
    /// </summary>
    [Sprites("Assets/Sprites/GUI_default/icon/256")]
    static Sprite? FindLargeIcon(string name) => name == "cards_common.png" ? new VectorIcon("cards") : null;

    /// <summary>
    /// About("rating") looks up "console_about_rating". The key is given apart from the function's
    /// name, so a function can be renamed in the table without losing its description.
    /// </summary>
    string About(string function) => localization.LocalizedOrKey($"console_about_{function}");

    /// <summary>
    /// Returns without waiting for the server, so code after it cannot count on the command having
    /// taken effect. Actions that send several commands rely on the order of their calls, with the
    /// change first and the sync after it.
    /// </summary>
    void Send(IData command) => commandServer.SendCommandAndForget(command, Token);

    /// <summary>For an action whose result shows nowhere else.</summary>
    void Say(string text)
    {
        EngineConsole.Log(text);
        statusLine.Show(text);
    }

    /// <summary>Gives the condition back; where it does not hold, the developer is told why nothing happens.</summary>
    bool Needs(bool condition, string otherwise)
    {
        // The condition is worked out before the call, so it has to stand on its own, null checks
        // included. Callers return when this gives false, or chain several checks with && or ||,
        // which stop at the first that fails, so the developer reads one reason and not a list.
        if (condition) return true;
        EngineConsole.LogWarning(otherwise);
        statusLine.ShowProblem(otherwise);
        return false;
    }

    /// <summary>
    /// Like NeedsMatch, it reads the state when the action runs, not when the table is built, so a
    /// function stays in the list and explains itself if it is used at the wrong time.
    /// </summary>
    bool NeedsMenu() => Needs(globalStateController.IsInMainMenu, "This works only in the menu");
    /// <summary>
    /// Both parts have to hold: a game that is valid while its training is still being prepared
    /// does not count as running.
    /// </summary>
    bool NeedsMatch() => Needs(gameService is { IsValidGame: true, IsPreparingTraining: false }, "This works only in a running match");

    /// <summary>
    /// The static using at the top lets the table write these names bare. Functions belong together
    /// when they carry the same text, so a new group starts with a constant here.
    /// </summary>
    public static class Groups
    {
        public const string game = "Game", match = "Match", profile = "Profile", utilities = "Utilities", guilds = "Guilds";
    }
}
