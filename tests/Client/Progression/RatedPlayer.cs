using Engine;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Progression.TrophyRoad;
using Server.Players;

namespace Tests;

/// <summary>What the tests of road, leaderboard and profile all do in the menu.</summary>
static class RatedPlayer
{
    public static T Get<T>(this HeadlessGame game) where T : class => game.App.Scope.Get<T>();

    public static PlayerId Self(this HeadlessGame game) => game.Get<UserController>().UserId;
    public static PlayerStore Players(this HeadlessGame game) => game.Server!.Get<PlayerStore>();

    public static void Reach(this HeadlessGame game, int rating, int best = 0)
    {
        game.Players().Rate(game.Self(), rating, best: best);
        game.Get<QvCommandServer>().SendCommandAndForget<ForceSyncUserCommand>();
        game.Run(.2);
    }

    public static void OpenRoad(this HeadlessGame game)
    {
        game.Click(game.Root.GetBelow<TrophyRoadWidgetView>().Single().Object.Name);
        game.Run(.5);
    }

    public static void OpenLeaderboard(this HeadlessGame game)
    {
        game.Click("hamburgerButton");
        game.Click("ratingButton");
        game.Run(.5);
    }

    public static void PressEscape(this HeadlessGame game)
    {
        game.Get<Keyboard>().Edit(EditCommand.Escape);
        game.Run(.5);
    }

    public static bool Has(this HeadlessGame game, string path) => game.Root.Find(path) is { IsLive: true };
    public static string Read(this HeadlessGame game, string path) => game.See(path).GetBelow<Text>().First().Value;

    /// <summary>Clicks through the reward window, its chests and the popup of the top leagues.</summary>
    public static void TakeAllRewards(this HeadlessGame game)
    {
        string[] fromAbove =
        [
            "TopLeagueChangeEventPopupView/confirmButton",
            "resultsContainer/confirmButton", "OpenChestRewardPopupView", "RewardsView/confirmButton",
        ];
        for (int clicks = 0; clicks < 200; clicks++)
        {
            game.Run(1);
            if (fromAbove.FirstOrDefault(game.Has) is not { } button) return;
            game.Click(button);
        }
        Assert.Fail("The rewards never end.");
    }
}
