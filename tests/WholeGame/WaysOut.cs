/*
 * Gives a random run a directed start: Take picks a way by number, and that way clicks its buttons
 * in turn or calls a presenter or controller directly. A way that finds its button out of reach,
 * or the player not at home, stops quietly, and nothing here asserts that it has led anywhere.
 * FellNexus ends matches both for two of the ways and for WildPlayer.
 */
using Halden.App;
using Halden.App.States;
using Halden.Shops.SlotMachine;
using Server.Matches;
using Server.Missions;

namespace Tests;

/// <summary>The ways from home into all parts of the game, which chance alone would seldom find. Each goes as far as it is open.</summary>
static class WaysOut
{
    static readonly Action<HeadlessGame>[] ways =
    [
        game => Click(game, "startButton"),
        game => Click(game, "tab_shop"),
        StartSurvival,
        game => Click(game, "tab_inventory"),
        game => Click(game, "tab_guilds"),
        OpenSlots,
        game => Click(game, "hamburgerButton", "ratingButton"),
        EndSurvival,
        game => Click(game, "pvpShopButton"),
        StartTraining,
        game => Click(game, "tab_survival"),
        game => Click(game, "hamburgerButton", "settingsButton"),
        WinOrLoseDuel,
        game => Click(game, "TrophyRoadWidgetView"),
        game => Click(game, "hamburgerButton", "practiceButton"),
    ];

    /// <summary>
    /// The remainder wraps round the list, so with 15 ways number 17 takes the third,
    /// StartSurvival. The number must not be negative.
    /// </summary>
    public static void Take(HeadlessGame game, int number) => ways[number % ways.Length](game);

    /// <summary>Ends the running match, unless it is a lesson.</summary>
    /// <param name="choice">Any number; it decides whose nexus falls.</param>
    public static void FellNexus(HeadlessGame game, int choice)
    {
        if (game.Match() is not { HasStarted: true, Battle: { Result: null, PlayTime: > 0 } battle } match) return;
        if (match is MissionMatch) return;
        var standing = battle.Sides.SelectMany(side => side.Entities).Where(entity => entity.Stats.IsNexus).ToList();
        // Counts through the nexuses of all sides together: with two of them, choice 7 gives 7 % 2
        // = 1, the second. The choice must not be negative.
        var nexus = standing[choice % standing.Count];
        game.OnServer<Matches>(_ => match.Cheat(_ =>
        {
            battle.HealthRules.SetHealth(nexus, 0);
            battle.HealthRules.Kill(nexus, killer: null);
        }));
    }

    static void StartSurvival(HeadlessGame game)
    {
        Click(game, "tab_survival", "flag_0");
        Click(game, game.Has("startMatchButton") ? "startMatchButton" : "continueMatchButton");
    }

    static void EndSurvival(HeadlessGame game)
    {
        StartSurvival(game);
        game.Run(12);
        FellNexus(game, 0);
    }

    static void WinOrLoseDuel(HeadlessGame game)
    {
        Click(game, "startButton");
        game.Run(15);
        // The seconds played so far serve as the choice, so with two nexuses an even second fells
        // the first and an odd one the second.
        FellNexus(game, (int)game.GetElapsedTime(0).TotalSeconds);
    }

    /// <summary>As after a match that has brought a token.</summary>
    static void OpenSlots(HeadlessGame game)
    {
        const int neededRating = 450;
        if (IsAtHome(game) && game.Players().Get(game.Self()).MaxRating >= neededRating)
            game.Await(game.Get<SlotsPresenter>().LoadAndShowWindow(default));
    }

    static void StartTraining(HeadlessGame game)
    {
        if (IsAtHome(game) && game.Get<GameSettings>().connectionSettings.IsDeveloperMode)
            game.Get<GlobalStateController>().StartTraining("brook");
    }

    static bool IsAtHome(HeadlessGame game) => game.Get<GlobalStateController>().IsInMainMenu && game.CanClick("HomeView/startButton");

    static void Click(HeadlessGame game, params string[] names)
    {
        // TakeWhile is lazy: each name is tested only after the click before it has had its 1.5
        // seconds. Testing all names beforehand would miss buttons that an earlier click brings
        // up, such as those behind the hamburger button.
        foreach (string name in names.TakeWhile(game.CanClick))
        {
            game.Click(name);
            game.Run(1.5);
        }
    }
}
