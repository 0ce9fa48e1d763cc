/*
 * Checks the scripts of the first survival match: that they stop the battle, are taken up again
 * after a crash, repeat in a new attempt and get along with the pause window. Graduate prepares
 * the player's record and restarts the game, FollowUntil obeys the menu's lesson up to the
 * survival tab, and Start opens the match from the map. The order counts, since the tab must be
 * shown before Start can click its flag.
 */
using Engine;
using Gallery.Pve;
using Halden.Data;
using Halden.Ui.Main;

namespace Tests;

public sealed class SurvivalLessonTests
{
    [Fact]
    public void The_scripts_run_in_the_first_match_and_after_a_resume_only_the_undone_ones()
    {
        using var he = new Newcomer();
        Graduate(he);
        he.FollowUntil("tutorial_survival");
        he.FollowUntil(() => he.Game.Get<MainPresenter>().IsTab(MainScrollTabEnum.Survival));
        Start(he, "startMatchButton");
        he.FollowUntil("first_survival_1");
        double stoppedAt = he.Match!.Battle.Now;
        he.Game.Run(5);
        // The speech holds the battle: five seconds pass, yet its clock may differ by .15 at most.
        Assert.Equal(stoppedAt, he.Match.Battle.Now, .15);
        he.FollowUntil("first_survival_3");
        he.Game.Run(1);
        he.AssertClocksAgree();

        he.Game.KillBoth();
        he.Game.Click("tab_survival");
        Start(he, "continueMatchButton");
        he.Game.Run(SurvivalPlayer.Intro);
        // Speeches 1 and 2 were done before the crash, so the continued match begins with the
        // third, which was still open.
        Assert.True(he.Pupil.Hears("first_survival_3"));

        he.Game.App.Scenes.Lasting.Add(new SampleSiege(he.Game.App.Scope).Object);
        he.FollowUntil("first_survival_4");
        he.FollowUntil("first_survival_5");
        he.Pupil.Obey();
        he.Game.Run(1);
        he.AssertIsFree();
    }

    [Fact]
    public void A_new_attempt_repeats_the_scripts()
    {
        using var he = new Newcomer();
        Graduate(he);
        he.FollowUntil(() => he.Game.Get<MainPresenter>().IsTab(MainScrollTabEnum.Survival));
        Start(he, "startMatchButton");
        he.FollowUntil("first_survival_3");
        // Here the match runs to its end before the restart. So there is nothing to continue, and
        // the new attempt starts again from the first speech.
        he.FollowUntil(() => he.Match == null);

        he.Game.Restart();
        he.Game.Click("tab_survival");
        Start(he, "startMatchButton");
        he.FollowUntil("first_survival_1");
    }

    [Fact]
    public void A_script_may_begin_and_end_under_the_pause_window()
    {
        using var he = new Newcomer();
        Graduate(he);
        he.FollowUntil(() => he.Game.Get<MainPresenter>().IsTab(MainScrollTabEnum.Survival));
        Start(he, "startMatchButton");
        he.Game.Run(3);
        he.Game.PressEscape();
        // Taken after the pause has begun, so the exact comparison below covers the scripts that
        // run under the window.
        double stoppedAt = he.Match!.Battle.Now;
        he.FollowUntil("first_survival_3");
        he.Game.Run(2);
        Assert.Equal((stoppedAt, 0), (he.Match.Battle.Now, he.Game.Get<Clock>().Scale));
        // Heights grow upwards: the upper edge of the bubble must lie below the lower edge of the
        // window's container.
        float bubbleTop = he.Game.See("tooltipLabel").Rect.Corner(2).Y, windowEnd = he.Game.See("firstStepContainer").Rect.Corner(0).Y;
        Assert.True(bubbleTop < windowEnd, "The bubble covers the pause window.");

        he.Game.Click("pauseButton");
        he.Game.Run(2);
        // Closing the window must set the clock going from where it stopped, without making up for
        // the time spent in the pause.
        Assert.Equal(stoppedAt + 2, he.Match.Battle.Now, .25);
        he.AssertClocksAgree();
    }

    /// <summary>He has played his way to the rating that opens survival.</summary>
    static void Graduate(Newcomer he)
    {
        var record = he.Record;
        record.Wins = 4;
        record.Rating = 100;
        record.MaxRating = 100;
        he.Game.Players().Save(record);
        he.Game.Restart();
    }

    /// <summary>
    /// The button decides between a new attempt, "startMatchButton", and a broken one,
    /// "continueMatchButton"; either appears only after the flag is clicked.
    /// </summary>
    static void Start(Newcomer he, string button)
    {
        he.Game.Run(1.5);
        he.Game.Click("flag_0");
        he.Game.Run(.3);
        he.Game.Click(button);
    }
}
