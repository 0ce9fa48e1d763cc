/*
 * Plays survival matches by clicks through a headless client against a local server, then compares
 * what the client shows with what the server holds. Each test makes its own SurvivalPlayer, whose
 * constructor brings the client to the road; Start or Choose leads into a match, and Run, RunUntil
 * and PlayUntil move time on, the last with a pilot that builds. Asserts read widgets by their
 * path, client services through Get, and the server's side through Siege. That property looks up
 * the running match at every access, so a test that leaves and resumes reads it again, while a
 * local keeps the siege of the match it was taken from.
 */
using System.Numerics;
using Engine;
using Halden.Art.Field;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Combat.Views;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Wallet;
using Halden.Match;
using Halden.Match.Bubbles;
using Halden.Match.Hand;
using Halden.Match.Input;
using Halden.Net;
using Halden.Pve.Battle;
using Halden.Pve.Waves;
using Halden.Services.Audio;
using Quillfen.Network.Connection;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using Server.Content;
using Server.Host;
using Server.Players;
using static Tests.SurvivalPlayer;

namespace Tests;

public class SurvivalMatchTests
{
    /// <summary>
    /// Follows one match from its start to the paid results, then shortens the wait for the second
    /// region. Bonus card, mana, clock and explored area are each read on both sides, so a client
    /// that drifts from the server fails here.
    /// </summary>
    [Fact]
    public void A_region_is_held_its_rewards_arrive_once_and_a_film_opens_the_next_one_sooner()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        List<int> announced = [];
        int completed = 0;
        // The event comes three seconds ahead of its wave. The cast drops the fraction before 3 is
        // added, so an event at 57.02 is noted as 60 and can be compared with the whole numbers of
        // the wave table.
        game.Get<EventDispatcher>()
            .Subscribe<OnWaveStarted>(_ => announced.Add((int)Get<GameController>().GetGameTime(false) + 3));
        game.Get<EventDispatcher>().Subscribe<OnWaveCompleted>(_ => completed++);
        player.Start();
        var siege = player.Siege;
        int explored = siege.ExploredPercent;

        player.PlayUntil(() => siege.Player.BonusCard != null);
        game.Run(.3);
        Assert.Equal(siege.Player.BonusCard, game.See("bonusCard/gameCardView").Get<GameCardView>()!.CurrentCard!.Id.Value);
        // The bonus card has a caption and no mana price, unlike the cards of the hand.
        Assert.True(game.Has("bonusCard/caption") && game.Has("cards/0/manaContainer"));
        Assert.False(game.Has("bonusCard/manaContainer"));
        game.Click("pauseButton");
        Assert.Equal($"1/{siege.Camps.Length}", game.Read("camps/ValueLabel"));
        Assert.True(game.Has($"GamePauseView/card_{siege.Player.BonusCard}/newContainer"));
        // A minute passes in the pause. If one side had kept its clock running, the two times
        // would differ by about 60 seconds, far beyond the tolerance of .25.
        game.Run(60);
        game.PressEscape();
        Assert.Equal(siege.Battle.Now, Get<GameController>().GetGameTime(false), .25);

        // The pilot plays the bonus card. Afterwards the mana has to agree on both sides, so a
        // price taken on one side alone would show.
        player.PlayUntil(() => siege.Player.BonusCard == null);
        game.Run(.2);
        Assert.False(game.Has("bonusCard/caption"));
        Assert.Equal(siege.Player.Mana, Get<ManaController>().GetManaAmount(game.Self()));

        player.PlayUntil(() => siege.Battle.Result != null);
        Assert.True(siege.ExploredPercent > explored);
        // The server counts whole percents and the client a fraction: 37 on one side has to be .37
        // on the other.
        Assert.Equal(siege.ExploredPercent / 100f, Get<MapController>().GetExploredArea(), .001);
        // Compares whole sequences, so a wave that is left out, announced twice or out of order
        // fails. The match therefore has to last through all the listed times.
        Assert.Equal(game.Get<WaveSettingsService>().GetWaveTimes("survival_1"), announced);
        Assert.True(completed > 0);
        player.TakeResults();
        Assert.True(player.Pve.GetRegion("lawn")!.IsCompleted);
        game.TakeAllRewards();
        game.AssertMirrorsServer();

        player.Choose(1);
        Assert.False(game.See("startMatchButton").Get<Button>()!.IsInteractable);
        // A slow answer leaves time to close the first film before the server has confirmed it.
        // The second film is left to run.
        game.RoundTrip = 1;
        WatchFilm();
        game.Click("SurvivalAdPopupView/closeButton"); // Before the server has answered: that film is not shown.
        WatchFilm();
        game.Run(8);
        Assert.InRange(player.Pve.GetOpenRegionTimeLeft(), 20, 31);
        // Longer than the 31 seconds allowed above, so the region has to be open by now whatever
        // the exact rest was.
        game.Run(32);
        Assert.True(player.Pve.GetRegion("pond")!.IsOpened);
        Assert.True(game.See("startMatchButton").Get<Button>()!.IsInteractable);

        void WatchFilm()
        {
            game.Click("filmButton");
            game.Run(.3);
            game.Click("watchButton");
        }
    }

    /// <summary>
    /// Describes the paused match, breaks it off in one of two ways, and expects the same
    /// description after the resume. Killing tests what survives a restart, leaving tests that a
    /// duel in between disturbs nothing.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_match_goes_on_where_it_was_killed_or_left_for_a_duel(bool isKilled)
    {
        using var player = new SurvivalPlayer();
        player.Start();
        var siege = player.Siege;
        // Waits for a state worth comparing: a bonus card in hand and at least two enemy units on
        // the field.
        player.PlayUntil(() => siege.Player.BonusCard != null);
        player.Game.RunUntil(() => siege.Enemy.Pawns.Count > 1);
        // The pause comes before the description, because units and mana would go on changing
        // otherwise.
        player.Game.Click("pauseButton");
        player.Game.Run(.5);
        string[] before = Describe();
        double left = siege.Battle.Now;

        if (isKilled)
        {
            // After the kill the test has to open the road itself, whereas LoseDuel below ends
            // there on its own.
            player.Game.KillBoth();
            player.OpenRoad();
        }
        else
        {
            player.Leave();
            // Read again because Leave runs the game for over two seconds. The local still holds
            // the siege of the match that was left.
            left = siege.Battle.Now;
            player.LoseDuel();
        }
        var game = player.Game;
        Assert.True(game.Has("tooltipRect"));
        List<float> announced = [];
        // Subscribed after the break, so waves announced earlier are not in the list.
        game.Get<EventDispatcher>().Subscribe<OnWaveStarted>(_ => announced.Add(Get<GameController>().GetGameTime(false) + 3));
        player.Choose(0);
        game.Click("continueMatchButton");
        // Three seconds lie well within the 9.5 of Intro: the field is there again, but play has
        // not gone on, so the descriptions can be equal to the letter.
        game.Run(3);
        Assert.Equal(before, Describe());
        game.Run(40);
        Assert.Equal(player.Siege.Battle.Now, Get<GameController>().GetGameTime(false), .25);
        // A wave from before the break must not be announced again. Assert.All passes on an empty
        // list, hence the check below that something was announced at all.
        Assert.All(announced, time => Assert.True(time > left));
        Assert.NotEmpty(announced);

        // Resolves its services at every call, so it also describes the client after a restart.
        // Entities are sorted, since their order may change on a resume, but their ids are part of
        // the text and have to stay. An empty slot gives "hand " with nothing behind it.
        static string[] Describe()
        {
            var own = Get<GameService>().PlayerId;
            var deck = Get<GameDeckController>();
            var entities = Get<EntityService>().GetEntities(onlyValids: true).Where(entity => entity is ITower or IPawn);
            return
            [
                .. entities.Select(entity => $"{entity.SourceId.Value} {entity.EntityId} of {entity.PlayerId}").Order(),
                .. Enumerable.Range(0, 4).Select(slot => $"hand {deck.PeekFromHand(own, false, slot)?.Id.Value}"),
                $"bonus {deck.GetBonusCard(own)?.Id.Value}", $"mana {Get<ManaController>().GetManaAmount(own)}",
                $"explored {Get<MapController>().GetExploredArea()}", $"room {Get<GameService>().GetPlayer().MobCapacity}",
            ];
        }
    }

    /// <summary>He leaves twice: while the wave comes, and when it is on its way.</summary>
    [Fact]
    public void A_resumed_match_shows_the_wave_that_is_on_the_field()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Start();
        int wave = game.Get<WaveSettingsService>().GetWaveTimes("survival_1").First();
        // Both moments belong to the same match: the second round waits in the one that the first
        // has resumed. The condition reads player.Siege anew at each check for that reason.
        foreach (double moment in (double[])[wave + .4, wave + 1.5])
        {
            game.RunUntil(() => player.Siege.Battle.Now >= moment);
            player.Leave();
            player.Choose(0);
            game.Click("continueMatchButton");
            game.Run(6);
            Assert.Equal(1, Bar().Alpha);
        }

        // Moves the camera 30 units away from the nexus, so the wave is out of sight and the
        // pointer to it has to appear.
        Get<World>().MainCamera!.Object.Get<CombatCamera>()!.Position = player.Siege.Player.Nexus.Position - new Vector2(30, 0);
        game.RunUntil(() => game.Has("WavePointer"));
        game.Run(.1);
        Assert.Equal($"{player.Siege.Enemy.Pawns.Count}", game.Read("WavePointer/countLabel"));
        // The bar may go only when the wave is gone: as soon as its alpha is 0, the server must
        // have no enemy units left.
        game.RunUntil(() => Bar().Alpha == 0);
        Assert.Empty(player.Siege.Enemy.Pawns);

        // Looked up at each call, because the match is entered anew after every leave and an
        // earlier bar may belong to the view that was closed.
        Group Bar() => game.See("waveProgressBar").Get<Group>()!;
    }

    /// <param name="isBattleFirst">Its connection is back before the other, which tells of the end.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void A_long_cut_ends_in_the_menu_where_the_match_waits(bool isBattleFirst)
    {
        using var player = new SurvivalPlayer();
        player.Start();
        // Kept from before the cut, as the last assert calls this match after the player has
        // dropped out of it.
        var match = player.Game.Match()!;
        var facade = player.Game.Get<QvServerFacade>();
        // Cuts the main connection a second time as soon as it is back, which leaves the battle
        // connection to return first.
        if (isBattleFirst) facade.Main.OnStateChanged += CutAgain;
        player.Game.IsOffline = true;
        player.Game.Run(6);
        player.Game.IsOffline = false;
        player.Game.Run(5);
        player.OpenRoad();
        player.Choose(0);
        player.Game.See("continueMatchButton");
        Assert.Throws<Refusal>(() => match.Cheat(_ => { })); // One that was sent during the cut arrives now.

        void CutAgain(SystemConnectionState state)
        {
            // Other states pass by, and the handler stays subscribed until the connection is
            // really up.
            if (state != SystemConnectionState.Connected) return;
            // Must come before the reconnect. Otherwise the next Connected would call this handler
            // again and cut the line without end.
            facade.Main.OnStateChanged -= CutAgain;
            facade.ForceReconnect();
        }
    }

    /// <summary>The server has let the player in already, and he has not heard of it: he connects anew.</summary>
    [Fact]
    public void A_cut_on_the_way_into_a_match_does_not_end_it()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Choose(0);
        game.RoundTrip = 1;
        game.Click("startMatchButton");
        // Waits until the single seat of the match has a client on the server. With a round trip
        // of one second the player does not know of it yet.
        game.RunUntil(() => game.Match() is { Seats: [{ Client: not null }] });
        game.ExpectErrors("Connected to combat server failed");
        // No Run lies between the two lines, so the connection breaks without any game time spent
        // offline.
        game.IsOffline = true;
        game.IsOffline = false;
        // Leaves room for the new connection and the whole introduction, after which the clock of
        // the match has to be running.
        game.Run(20);
        Assert.True(player.Siege.Battle.Now > 0);
    }

    /// <summary>
    /// Fills the disk during a match, which suspends it, then frees the disk and resumes. The error
    /// window has to appear in between, and its button restarts the client.
    /// </summary>
    [Fact]
    public void A_match_that_the_disk_does_not_take_stops_and_goes_on_after_a_restart()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Start();
        double held = player.Siege.Battle.Now;
        // Expected errors are named before the disk is filled, since they arrive during the run
        // that follows.
        game.ExpectErrors("Error message received");
        game.ExpectException("cannot be written");
        UnsavedMatchTests.Fill(game.Server!, isFull: true);
        game.Match()!.Suspended += _ => game.Get<QvServerFacade>().ForceReconnect(); // The news comes late.
        game.Run(3);
        game.See("OopsView");

        // The disk has to take data again before the restart, or the resumed match would stop for
        // the same cause.
        UnsavedMatchTests.Fill(game.Server!, isFull: false);
        game.Click("restartButton");
        game.Run(8);
        player.OpenRoad();
        player.Start("continueMatchButton");
        // The match goes on near the time noted before the fault. A restart from zero would fall
        // below the range, and time counted during the suspension would go above it.
        Assert.InRange(player.Siege.Battle.Now, held, held + 3);
    }

    /// <summary>
    /// A cancelled press must build nothing and leave the tower card selected, so that the next
    /// click builds with it. The second half changes the window to a wide one and back, and expects
    /// the cell under the same pixel.
    /// </summary>
    [Fact]
    public void The_first_click_of_a_match_builds_where_it_points_and_a_wide_window_does_not_lose_the_place()
    {
        using var player = new SurvivalPlayer();
        player.Start();
        var game = player.Game;
        var hand = new MatchHand(game);
        game.Click($"cards/{hand.Find(CardTypeEnum.Tower)}");
        var cell = hand.FindGround();
        var pixel = hand.Pixel(cell);
        // Pressed and cancelled without a release: the cell has to stay empty even after a second,
        // in which a request to the server would have been answered.
        game.App.Pointers.Down(Pointer.Mouse, pixel);
        game.App.Pointers.CancelPress(Pointer.Mouse);
        game.Run(1);
        Assert.False(hand.Field.HasEntity(cell));
        Click(pixel);
        Assert.True(hand.Field.HasEntity(cell));

        game.App.Screen.Resize(1920, 1080);
        game.Run();
        // Clicks in the wide window too, so the camera has handled input there before the size is
        // set back.
        Click(hand.Pixel(cell));
        game.App.Screen.Resize(1080, 1920);
        game.Run();
        Assert.Equal(pixel, hand.Pixel(cell));

        void Click(Vector2 place)
        {
            // The tenth of a second makes press and release fall into different frames, and the
            // second after it gives the server time to build.
            game.App.Pointers.Down(Pointer.Mouse, place);
            game.Run(.1);
            game.App.Pointers.Up(Pointer.Mouse, place);
            game.Run(1);
        }
    }

    [Fact]
    public void The_pause_opens_after_an_early_sync_and_tells_how_long_a_resumed_match_is_kept()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Choose(0);
        game.Click("startMatchButton");
        // Syncs while the match is still being started, so the fresh region data arrives before
        // the match is on the screen.
        player.Sync();
        game.Run(SurvivalPlayer.Intro);
        game.Click("pauseButton");
        Assert.Equal("1d 0h", game.Read("GamePauseView/timerLabel"));
        game.PressEscape();
        player.Leave();

        // Leaves less than 49 seconds of the day for which a match is kept.
        game.MoveCalendar(TimeSpan.FromDays(1) - TimeSpan.FromSeconds(49));
        player.Start("continueMatchButton");
        // Plays longer than the time that was left. The label still reads 40 or 41 seconds, so
        // play in a resumed match does not use up the rest.
        game.Run(60);
        game.Click("pauseButton");
        Assert.Matches("^4[01]s$", game.Read("GamePauseView/timerLabel"));
    }

    /// <summary>
    /// The first click closes the pause, and the second falls on whatever lies beneath the button.
    /// With a card selected, it could be taken for the place to play it.
    /// </summary>
    [Fact]
    public void A_double_click_that_ends_the_pause_plays_no_card()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Start();
        var hand = new MatchHand(game);
        // A drag that ends where it began selects the card in slot 0 without playing it.
        game.Drag(hand.Pixel(0), hand.Pixel(0));
        game.Click("pauseButton");
        game.Run(1);

        game.ClickQuickly("resumeGameButton", 2);
        // Compares both facts at once: the pause is closed, and slot 0 is still the selected one.
        Assert.Equal((false, 0), (game.Has("GamePauseView"), hand.Deck.GetSelectedSlotIndex(hand.Player)));
        hand.AssertAtRest(0);
        Assert.False(game.Has("HintView"));
    }

    [Fact]
    public void A_card_that_is_dropped_just_after_giving_up_comes_back_and_nothing_is_sent()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Start();
        game.Click("pauseButton");
        game.Click("freezeGameButton");
        game.Run(.3);
        // While the server sleeps it cannot refuse anything, so the false below has to come from
        // the client itself.
        game.IsServerAsleep = true; // The end of the match is slow to come.
        game.Click("endGameButton");
        game.Run(.2);

        // Calls the build request directly, in place of a drag that ends after the button was
        // clicked.
        var building = SurvivalPlayer.Get<BuildRequests>().Build(new("archer"), game.Self(), default, isFree: false, isBonusCard: false);
        Assert.False(game.Await(building));
    }

    [Fact]
    public void A_wave_is_announced_across_a_long_frame_comes_out_of_the_clouds_and_its_bar_ends()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Start();
        var siege = player.Siege;
        var bar = game.See("waveProgressBar").Get<Group>()!;
        var landscape = Get<Scenes>().Active!.GetBelow<Landscape>().Single();
        int wave = game.Get<WaveSettingsService>().GetWaveTimes("survival_1").First();

        // One second before the announcement, which comes three seconds ahead of the wave, so the
        // bar is still hidden.
        player.PlayUntil(() => siege.Battle.Now >= wave - 4);
        Assert.Equal(0, bar.Alpha);
        // Jumps from about wave - 4 to wave - 1.5 in one go, over the moment of the announcement
        // at wave - 3. A check for that exact moment would miss it.
        game.Pass(TimeSpan.FromSeconds(2.5));
        game.Run();
        Assert.Equal(1, bar.Alpha);

        player.Game.RunUntil(() => WavePawns().Any());
        game.Run(.2);
        var first = WavePawns().First();
        var figure = first.GetTransform()!.Get<EntityBehaviour>()!;
        // Figure and fog have to agree in both states: hidden while its point is covered, and
        // visible once the point is clear.
        Assert.True(figure.IsHidden);
        Assert.True(landscape.Fog!.Covers(first.GetPoint(0)));
        player.PlayUntil(() => !figure.IsHidden);
        Assert.False(landscape.Fog.Covers(first.GetPoint(0)));

        player.PlayUntil(() => bar.Alpha == 0);
        Assert.Empty(WavePawns());

        static IEnumerable<IEntity> WavePawns() =>
            Get<EntityService>().GetEntities(onlyValids: true).Where(Get<WaveController>().IsWavePawn);
    }

    /// <summary>Camps take their springs as the match begins, and the first wave comes out of a gate far away.</summary>
    [Fact]
    public void What_lies_in_the_clouds_is_not_heard_until_it_comes_out()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        // Has to listen before the match starts, or the opening sound would be missed. That sound
        // also proves that the listening works, without which the two checks for absence would
        // mean nothing.
        var asked = ListenToSounds(game);
        player.Start();
        Assert.Contains(AudioConstant.battleStartKey, asked);

        // Waits until a unit of the wave really moves, since a standing one would make no steps in
        // any case.
        game.RunUntil(() => Wave().Any(unit => unit.GetModuleComponent<IMovable>()!.GetVelocity() != default));
        game.Run(.5);
        Assert.DoesNotContain(AudioConstant.derelictEnemy, asked);
        Assert.DoesNotContain(AudioConstant.steps, asked);
        Assert.Empty(game.Root.GetBelow<ResourceChangeBubble>()); // It takes none of the player's room.
        // The steps were absent from the set a moment ago, so finding them now ties them to the
        // unit that has come out.
        game.RunUntil(() => Wave().Any(unit => !unit.IsHidden()));
        game.Run(.5);
        Assert.Contains(AudioConstant.steps, asked);

        static IEnumerable<IEntity> Wave() => Get<EntityService>().GetEntities(onlyValids: true).Where(Get<WaveController>().IsWavePawn);
    }

    /// <summary>The names of the sounds that the game asks for. It has none, so it complains once of each.</summary>
    static HashSet<string> ListenToSounds(HeadlessGame game)
    {
        var asked = new HashSet<string>();
        // Takes the name between the first pair of quotes: a text such as There is no sound
        // "steps" splits into three pieces, and piece 1 is steps.
        EngineConsole.Received += (text, _, _) =>
        {
            if (text.StartsWith("There is no sound")) asked.Add(text.Split('"')[1]);
        };
        // Builds a sound library that loads but holds nothing, so that every sound asked for is
        // reported as missing.
        var folder = Directory.CreateTempSubdirectory("silence");
        foreach (string file in (string[])["tones", "sounds"]) File.WriteAllText(Path.Combine(folder.FullName, $"{file}.json"), "{}");
        File.WriteAllText(Path.Combine(folder.FullName, "music.json"), """{"playlists": {}, "songs": {}, "voices": {}, "sections": {}}""");
        game.Get<AudioController>().EnableMusic = false;
        // Loads on a thread of its own while this one waits up to ten seconds. As a background
        // thread it cannot keep the process alive if loading hangs.
        new Thread(() => game.Get<Sounds>().Load(folder.FullName)) { IsBackground = true }.Start();
        Assert.True(SpinWait.SpinUntil(() => game.Get<Sounds>().Music.IsReady, 10000));
        // Deleted only after the library is ready, because loading reads from this folder.
        folder.Delete(recursive: true);
        return asked;
    }

    [Fact]
    public void The_units_of_a_spent_spell_show_at_its_place_what_room_they_take()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        string[] deck = game.Server!.Get<GameContent>().Rules.newPlayer.deck;
        // Puts the spell in the first place of the starting deck and keeps the other cards. This
        // must precede the start, as the match deals from the saved deck.
        game.OnServer<DeckStore>(decks => decks.Save(game.Self(), 0, "", ["toy_parcel", .. deck[1..]]));
        player.Start();
        var side = player.Siege.Player;
        while (!side.Hand.Holds("toy_parcel")) side.Hand.Play(side.Hand.Cards.First());
        // Cast on the server's side, so the client learns of the three units through the server
        // alone. Unlike a wave, they do take the player's room and have to show it.
        player.Siege.Battle.CardPlay.Cast(side, "toy_parcel", Map.WorldToCell(side.Nexus.Position));
        game.RunUntil(() => side.Pawns.Count == 3);
        game.Run(.5);
        Assert.NotEmpty(game.Root.GetBelow<ResourceChangeBubble>());
    }

    [Fact]
    public void A_lesson_can_skip_the_introduction()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Choose(0);
        game.Click("startMatchButton");
        player.Game.RunUntil(() => game.Has("survivalGameDelayView/timerLabel"));
        game.Run(.3);
        var introduction = game.See("survivalGameDelayView").Get<SurvivalGameDelayView>()!;
        // The task stands for the end of the introduction. It has to be open at this point, with
        // the last card not yet dealt, or Skip would have nothing to prove.
        var end = introduction.WaitDelay(default);
        Assert.False(end.IsCompleted || game.Has("cards/3/container"));

        introduction.Skip();
        // Checked before any further Run: Skip completes the task at once, not with the next
        // frame. One step later the fourth card can already be clicked.
        Assert.True(end.IsCompletedSuccessfully);
        game.Run();
        game.Click("cards/3");
        Assert.Equal(3, Get<GameDeckController>().GetSelectedSlotIndex(game.Self()));
        Assert.Equal(1, Get<World>().MainCamera!.Object.Get<CombatCamera>()!.Zoom);
    }

    [Fact]
    public void A_selected_bonus_card_lights_the_free_cells_when_it_is_a_tower()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Start();
        var deck = Get<GameDeckController>();
        var highlight = game.Get<Scenes>().Active!.GetBelow<BuildAreaHighlight>().Single();

        // The spell goes first and has to leave the highlight below full strength, so the 1 for
        // the tower cannot be a value that was there all along.
        Assert.True(LightWith(CardTypeEnum.Spell) < 1);
        Assert.Equal(1, LightWith(CardTypeEnum.Tower));

        float LightWith(CardTypeEnum type)
        {
            // The first call leaves its bonus card selected. Deselecting it lets the second call
            // begin from the same state.
            deck.SelectBonusSlot(game.Self(), false);
            deck.SetBonusCard(game.Self(), game.Get<CardService>().GetPlayableCardsSync().First(card => card.CardType == type), default);
            game.Run(1);
            game.Click("bonusCard/gameCardView");
            game.Run(.2);
            Assert.True(deck.IsBonusCardSelected(game.Self()));
            return highlight.Object.GetBelow<Visual>().First().Look.Alpha;
        }
    }

    [Fact]
    public void A_pause_while_the_cards_are_dealt_leaves_none_on_its_way()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Choose(0);
        game.Click("startMatchButton");
        game.RunUntil(() => game.Has("survivalGameDelayView/timerLabel"));
        game.Run(.3);
        // Catches the deal halfway: the second card is there and the fourth is not.
        game.RunUntil(() => game.Has("cards/1/container"));
        Assert.False(game.Has("cards/3/container"));

        game.Click("pauseButton");
        // The timer of the match stands still in the pause, yet the deal has to finish. A face
        // position of zero means that a card has arrived at its place.
        game.Run(2);
        Assert.True(Get<GameController>().IsTimerPause && game.Has("cards/3/container"));
        var hand = game.See("cards").Get<GameCardsViewController>()!;
        Assert.All(hand.Cards, card => Assert.Equal(Vector2.Zero, card.FacePosition));
    }

    [Fact]
    public void An_idle_player_is_warned_of_what_he_does_not_see_and_his_defeat_pays_its_minutes()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        // Noted before the match, since the last assert adds the pay for the minutes held to it.
        long coins = game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);
        player.Start();
        var siege = player.Siege;

        int wave = game.Get<WaveSettingsService>().GetWaveTimes("survival_1").First();
        player.Game.RunUntil(() => siege.Battle.Now >= wave);
        Assert.Equal(game.See("timeline/arrow").Rect.Position.X, game.See("timeline/wave").Rect.Position.X, .02);
        Assert.Equal(1, game.See("waveProgressBar").Get<Group>()!.Alpha);

        var camera = Get<World>().MainCamera!.Object.Get<CombatCamera>()!;
        // Takes both the nexus and the wave out of sight, so a pointer to each has to appear. The
        // click on one brings the camera back, and both go.
        camera.Position = siege.Player.Nexus.Position - new Vector2(30, 0);
        player.Game.RunUntil(() => game.Has("nexus_4"));
        Assert.True(game.Has("WavePointer"));
        game.Click("WavePointer");
        game.Run(.2);
        Assert.False(game.Has("nexus_4") || game.Has("WavePointer"));

        // The end closes the pause of a player who is just too late.
        player.Game.RunUntil(() => siege.Battle.Result != null);
        game.Click("pauseButton");
        player.TakeResults();
        // Pays full minutes: 185 seconds held count as 3. The local siege is used because the
        // match is over by now.
        Assert.Equal(coins + siege.SecondsHeld / 60 * SurvivalPlayer.CoinsAMinute, game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft));
        game.AssertMirrorsServer();
    }
}
