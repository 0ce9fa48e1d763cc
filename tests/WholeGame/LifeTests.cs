using Halden.Data;
using Xunit.Abstractions;

namespace Tests;

/// <summary>All features in one long game, to find the faults that lie where they meet.</summary>
public sealed class LifeTests(ITestOutputHelper output)
{
    /// <summary>Other lives: <c>LIFE_SEEDS="2 3 4" ./test LifeTests</c>.</summary>
    public static TheoryData<int> Seeds =>
        [.. (Environment.GetEnvironmentVariable("LIFE_SEEDS") ?? "1").Split(' ').Select(int.Parse)];

    [Theory, MemberData(nameof(Seeds))]
    public void A_player_gets_from_his_first_start_to_the_end_of_a_season_whatever_befalls_him(int seed)
    {
        using var he = new Regular(seed, output.WriteLine);

        // Thursday, the first of January.
        he.GoesThroughTheLessons();
        he.TakesTheName("Oswin");
        he.FightsADuelOut();
        LiveUntil(he, "Jan 2");

        he.ClimbsTo(130);
        he.BeginsSurvivalAndLeavesIt();
        he.WinsADuel();
        he.ResumesSurvivalAndFightsItOut();
        he.ChangesHisDeck();
        LiveUntil(he, "Jan 5");

        he.ClimbsTo(600);
        he.FoundsAGuild("Dawn Watch");
        he.IsJoinedByAFriend();
        he.WritesToHisGuild("Welcome, Bram");
        he.FightsHisFriend();
        he.WinsATokenAndPlaysTheToyMachine();
        LiveUntil(he, "Jan 10");

        // The PvP shop is open at weekends.
        he.WinsADuel();
        he.SpendsHisBadges();
        he.BuysGemsForMoney();
        he.LinksAnAccount();
        he.BeginsSurvivalAndLeavesIt();
        LiveUntil(he, "Jan 12");

        // It closes in the middle of his duel.
        he.ComesBackAt("Jan 12 15:59:40");
        he.WinsADuel();
        Assert.Equal(0, he.Owns(CurrencyTypeEnum.PvpShop));
        he.ClaimsTheExpiredSurvival();
        he.ClimbsTo(1500);
        he.Practises();
        he.LosesADuel();
        he.WatchesAFilmForCoins();
        LiveUntil(he, "Jan 18");

        // A new day begins while he stands in the store.
        he.ComesBackAt("Jan 19 03:59:53");
        he.BuysGemsForMoney();
        LiveUntil(he, "Jan 24");

        he.ClimbsTo(3700);
        he.WinsATokenAndPlaysTheToyMachine();
        he.WinsADuel();
        he.ChangesHisDeck();
        he.LooksAtTheLeaderboard();
        LiveUntil(he, "Jan 31");

        // The season ends in the middle of a duel too. Half of what he has above the floor is cut, and the best get a prize.
        const int floor = 3300, stakeOfADuel = 35, prize = 80;
        int kept = floor + (he.Record.Rating - floor) / 2;
        long gems = he.Owns(CurrencyTypeEnum.Hard);
        he.ComesBackAt("Feb 1 03:59:40");
        he.WinsADuel();
        Assert.InRange(he.Record.Rating, kept - stakeOfADuel, kept + stakeOfADuel);
        Assert.InRange(he.Owns(CurrencyTypeEnum.Hard) - gems, prize, 2 * prize - 1); // His chests hold some more.
        LiveUntil(he, "Feb 2");

        Assert.Equal(("Oswin", "Dawn Watch", true), (he.Record.Nickname, he.Guild?.Name, he.IsLinked));
        Assert.Equal(Enum.GetValues<Fate.Mishap>(), he.Fate.Past.Distinct().Order());
    }

    static void LiveUntil(Regular he, string day)
    {
        while (he.Today != day)
        {
            he.TakesTheDailyGift();
            if (he.Game.GetUtcNow().Day % 3 == 0) he.WinsADuel();
            if (he.Game.GetUtcNow().DayOfWeek == DayOfWeek.Sunday) he.BuysAChest();
            he.TakesThePrizesOfTheRoad();
            he.UpgradesACard();
            he.Sleeps();
        }
    }
}
