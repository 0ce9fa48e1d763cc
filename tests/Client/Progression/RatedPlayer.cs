/*
 * Sets the player's rating and opens the road or leaderboard from the menu, running the game
 * briefly after each so that tests find the result in place.
 */
using Engine;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Progression.TrophyRoad;

namespace Tests;

/// <summary>What the tests of road, leaderboard and profile all do in the menu.</summary>
static class RatedPlayer
{
    /// <summary>
    /// Changes the server's record first, then requests a sync; without it the client keeps its old
    /// rating.
    /// </summary>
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
}
