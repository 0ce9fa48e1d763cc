/*
 * Plays the first lessons with a pupil who does what the scripts tell him, and checks the client's
 * screen and clock against the server's match and player record. A test makes a Newcomer, lets
 * FollowUntil run frames until a speech or state is reached, and then interferes with keys, stray
 * clicks, a restart or an absence. FollowUntil stops as soon as its condition holds, so the order
 * of the calls is the order of the story. Match is looked up on each access and is null between
 * matches, so the result of a match is read from the record.
 */
using System.Numerics;
using Engine;
using Halden.App.States;
using Halden.Combat.Maps;
using Halden.Data.Inventory;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Progression.TrophyRoad;
using Halden.Scenarios;
using Halden.Ui.Main;
using Server.Host;
using Server.Missions;

namespace Tests;

public sealed class FirstLessonsTests
{
    /// <summary>Fails also when the numbers of the cards move so far that the scripts no longer win by themselves.</summary>
    [Fact]
    public void A_player_who_only_obeys_wins_three_missions_upgrades_a_card_and_takes_a_prize()
    {
        using var he = new Newcomer();
        foreach (string mission in (string[])["first_battle", "energy_line", "flyers_and_flags"])
        {
            // The end of the script comes before the end of the match: the checks below need the
            // match still running, and only afterwards is it followed to its end.
            he.FollowUntil(() => he.IsScriptOver);
            he.Game.Run(.5);
            Assert.Equal(mission, ((MissionMatch)he.Match!).Mission.Id);
            Assert.InRange(he.Match.Battle.PlayTime, 10, 45);
            he.AssertIsFree();
            he.AssertClocksAgree();
            he.FollowUntil(() => he.Match == null);
        }
        he.FollowUntil("tutorial_prize_taken");
        he.Pupil.Obey();
        he.Game.Run(2);

        he.AssertIsFree();
        // One won mission brings a rating of 20, as the test of the single payment shows, so three
        // make 60. They do not count as having played.
        Assert.Equal((60, false), (he.Record.Rating, he.Record.HasPlayed));
        Assert.Equal(2, he.Game.Get<UserCardsController>().GetCardLevel(new("archer")));
        Assert.True(he.Game.Get<TrophyRoadService>().IsRewardClaimed("paper", "paper_1"));
        he.Game.AssertMirrorsServer();
        // With the lessons done, the same button that led to missions must now open a rated match.
        he.Game.Click("startButton");
        he.Game.Run(8);
        Assert.True(he.Match!.Plan.IsRated);
    }

    [Theory]
    [InlineData("tutorial_hello")]
    [InlineData("first_battle_1")]
    public void Enter_goes_on_after_a_speech_and_Escape_does_not(string speech)
    {
        using var he = new Newcomer();
        he.FollowUntil(speech);
        he.Game.Run(1);

        // Escape is tried first, while the speech is still there; after Enter it would be gone and
        // the check would prove nothing.
        he.Game.PressEscape();
        he.Game.Run(1);
        Assert.True(he.Pupil.Hears(speech));

        he.Game.Press(EditCommand.Enter);
        he.Game.Run(1);
        Assert.False(he.Pupil.Hears(speech));
    }

    [Fact]
    public void A_double_click_skips_no_speech()
    {
        using var he = new Newcomer();
        he.FollowUntil("first_battle_2");
        he.Game.Run(1);
        // The first click ends speech 2. If the second one counted as well, speech 3 would be gone
        // before it could be heard.
        he.Game.ClickQuickly("raycastImage", 2);
        he.Game.Run(1);
        Assert.True(he.Pupil.Hears("first_battle_3"));
    }

    [Fact]
    public void Wrong_cards_wrong_cells_keys_and_a_long_wait_change_nothing_and_a_new_window_size_moves_the_mark()
    {
        using var he = new Newcomer();
        he.FollowUntil("first_battle_4");
        var battle = he.Match!.Battle;
        double stoppedAt = battle.Now;
        var pupil = he.Pupil;
        var cell = new MapCell(3, 5);
        Vector2 Card(int slot) => pupil.Middle(he.Game.See($"cards/{slot}"));
        // Positions are worked out on each call, so after the resize below the same cell gives its
        // new pixel.
        Vector2 Pixel(MapCell place) => he.Game.Get<World>().MainCamera!.ToPixels(Map.CellToWorld(place, 0));

        he.Game.Run(.5);
        // First the wrong card on the right cell, then the right card on a wrong cell.
        pupil.Drag(Card(1), Pixel(cell));
        pupil.Drag(Card(0), Pixel(new(5, 5)));
        // The fixed seed makes the 40 clicks the same in every run. Those within 100 pixels of the
        // marked cell are left out, as they might count as obeying.
        var random = new Random(1);
        for (int click = 0; click < 40; click++)
        {
            var pixel = he.Game.App.Screen.Pixels * new Vector2(random.NextSingle(), random.NextSingle());
            if (Vector2.Distance(pixel, Pixel(cell)) > 100) pupil.Click(pixel);
            he.Game.Run();
        }
        he.Game.PressEscape();
        he.Game.Get<Keyboard>().Edit(EditCommand.Enter);
        he.Game.App.Screen.Resize(1920, 1080);
        // Two minutes of waiting must neither end the speech nor move the battle's clock, which is
        // compared exactly below.
        he.Game.Run(120);

        Assert.True(pupil.Hears("first_battle_4"));
        Assert.Equal((stoppedAt, 1), (battle.Now, battle.Sides[0].Towers.Count));
        Assert.InRange(Vector2.Distance(pupil.MarkedCell!.Value, Pixel(cell)), 0, 1);
        Assert.InRange(Vector2.Distance(pupil.Middle(he.Game.See("card_to_map")), Pixel(cell)), 0, 1);
        // These calls go past the client's input checks straight to the server's match, which has
        // to refuse the wrong card and the wrong cell by itself.
        Assert.Throws<Refusal>(() => he.Match.Play(he.Match.Seats[0], new("barracks", cell)));
        Assert.Throws<Refusal>(() => he.Match.Play(he.Match.Seats[0], new("archer", new(5, 5))));

        he.FollowUntil("first_battle_5");
        Assert.Equal("archer", battle.Field.TowerAt(cell)!.Stats.Id);
        he.AssertClocksAgree();
    }

    [Theory]
    [InlineData("first_battle_1", true)]
    [InlineData("first_battle_4", false)]
    [InlineData("first_battle_4", true)]
    [InlineData(null, false)]
    public void A_mission_that_is_cut_short_begins_again_and_pays_nothing(string? text, bool isServerKilled)
    {
        using var he = new Newcomer();
        // A null text stands for the moment when the script is over but the match is not, so even
        // a nearly finished mission is lost.
        he.FollowUntil(() => text == null ? he.IsScriptOver : he.Pupil.Hears(text));
        if (isServerKilled) he.Game.KillBoth();
        else he.Game.Restart();

        Assert.True(he.Pupil.Hears("tutorial_hello"));
        Assert.Equal((null, 0), (he.Match, he.Record.Rating));
        // Hearing the greeting is not enough: the new attempt must also be playable up to the
        // fifth speech.
        he.FollowUntil("first_battle_5");
    }

    [Fact]
    public void A_win_is_paid_once_although_the_game_dies_before_the_results_or_the_mission_is_played_again()
    {
        using var he = new Newcomer();
        he.FollowUntil(() => he.IsScriptOver);
        he.FollowUntil(() => he.Match == null);
        // The match is already gone on the server, so the win is booked, but the client dies
        // before it goes on. The next lesson must follow, with the prize paid once.
        he.Game.KillBoth();
        Assert.True(he.Pupil.Hears("tutorial_energy"));
        Assert.Equal((20, Balance.Of("missions.first_battle.prize[2]")), (he.Record.Rating, he.Record.Exp));
        he.Game.AssertMirrorsServer();

        he.Game.Get<TutorialController>().SkipTutorial();
        he.Game.Run();
        he.AssertIsFree();
        Assert.Null(he.Game.Get<ScenarioService>().MissionPvP);
        // Skipping the lessons leaves the way free to start the mission by hand. A second win must
        // leave rating and experience at the same totals.
        he.Game.Get<GlobalStateController>().StartMission("first_battle");
        he.FollowUntil(() => he.IsScriptOver);
        he.FollowUntil(() => he.Match == null);
        Assert.Equal((20, Balance.Of("missions.first_battle.prize[2]")), (he.Record.Rating, he.Record.Exp));
    }

    [Fact]
    public void Who_stays_away_loses_the_mission_although_he_leads_and_no_bubble_stays_over_the_results()
    {
        using var he = new Newcomer();
        he.FollowUntil("first_battle_1");
        // The server is told that the player's seat is out of reach; 33 seconds later the match
        // must be over without a payment.
        he.Match!.Reach(he.Match.Seats[0], isReached: false);
        he.Game.Run(33);
        he.AssertIsFree();
        Assert.Equal(0, he.Record.Rating);

        he.FollowUntil(() => he.Game.Get<MainPresenter>().IsShown);
        he.Game.Run(1);
        // The lost mission is still the next one, so the start button leads to its first speech
        // and not to a rated match.
        he.Game.Click("startButton");
        he.FollowUntil("first_battle_1");
    }

    [Fact]
    public void Who_has_played_before_is_not_sent_back_to_school()
    {
        using var he = new Newcomer();
        var record = he.Record;
        // A single loss in the record is enough to count as having played, even with no lesson
        // done.
        record.Losses = 1;
        he.Game.Players().Save(record);
        he.Game.Restart();

        he.AssertIsFree();
        he.Game.Click("startButton");
        he.Game.Run(20);
        Assert.True(he.Match!.Plan.IsRated);

        double before = he.Match.Battle.Now;
        // A rated match must ignore the pause that missions use: two seconds later the battle's
        // clock has moved on by two, give or take .25.
        he.Game.Get<QvCommandServer>().SendCommandAndForget<PauseCommand>();
        he.Game.Run(2);
        Assert.Equal(before + 2, he.Match.Battle.Now, .25);
    }
}
