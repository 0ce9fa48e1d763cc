/*
 * Puts the match window over a battle that has already been played forward, so that the window is
 * seen in the midst of a fight. The plain exhibits only choose arguments for Begin, which builds
 * the battlefield, runs the clock fast, and then gives the window a set time, an amount of mana
 * and the start event. Signs and Card wait for Begin to finish, because they work on the match and
 * the window it leaves behind.
 */
using System.Numerics;
using Engine;
using Game.Scenes;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Data;
using Halden.Match;
using Halden.Match.Battle;
using Halden.Match.Bubbles;
using Halden.Match.Hand;
using Halden.Services.Localization;
using Halden.Ui.Hint;
using Quillfen.Stratum.Events;

namespace Gallery.Combat;

/// <summary>The window of a match over two opponents of the server.</summary>
static class BattleExhibits
{
    [Exhibit("battle", typeof(DefaultGameView), After = 9)]
    static Task Fight(Scenes scenes, Clock clock, GameService match) => Begin(scenes, clock, match, isIntroduced: true);

    [Exhibit("battle_players", After = 13)]
    static Task Players(Scenes scenes, Clock clock, GameService match) => Begin(scenes, clock, match, isIntroduced: false);

    [Exhibit("battle_crowd", After = 9)]
    static Task Crowd(Scenes scenes, Clock clock, GameService match) =>
        Begin(scenes, clock, match, isIntroduced: true, new() { Seed = 3, Arrange = StagedFights.Crowd });

    [Exhibit("battle_siege", After = 9)]
    static Task Siege(Scenes scenes, Clock clock, GameService match) =>
        Begin(scenes, clock, match, isIntroduced: true, new() { Seed = 3, Arrange = StagedFights.AttackOnOwnNexus });

    /// <summary>A refused card, and an opponent who is away.</summary>
    [Exhibit("battle_signs", After = 9)]
    static async Task Signs(Scenes scenes, Clock clock, GameService match, HintPresenter hints, LocalizationService texts)
    {
        await Begin(scenes, clock, match, isIntroduced: true);
        match.CurrentGame!.OpponentDisconnected = true;
        hints.SafeLoadAndShowWindow(texts.LocalizedOrKey("hint_game_invalid_build_area"), HintTypeEnum.Bad).Forget();
    }

    /// <summary>A card on its way to the field.</summary>
    [Exhibit("battle_card", After = 10)]
    static async Task Card(Scenes scenes, Clock clock, GameService match, Pointers pointers, Screen screen, World world)
    {
        await Begin(scenes, clock, match, isIntroduced: true);
        // The hand is looked up a frame after the window is shown. Single throws unless there is
        // exactly one card view, and Cards[1] needs a hand of at least two.
        await Wait.NextFrame();
        var card = screen.Object.GetBelow<GameCardsViewController>().Single().Cards[1];
        const int finger = 0; // The mouse of the window is elsewhere.
        pointers.Down(finger, screen.ToPixels(card.Rect.Position));
        // Press and move fall in different frames, and the finger is not lifted here, so the card
        // stays in mid-drag.
        await Wait.NextFrame();
        pointers.Move(finger, world.MainCamera!.ToPixels(Map.CellToWorld(new(4, 5), 0)));
    }

    static async Task Begin(Scenes scenes, Clock clock, GameService match, bool isIntroduced, Battlefield? field = null)
    {
        const int speed = 10;
        scenes.Replace("sheet").Add(field ?? new Battlefield { Seed = 3 });
        clock.Speed = speed;
        // The wait is unscaled: eight real seconds at tenfold speed play about 80 seconds of
        // battle. Counted in scaled time it would end after 0.8 real seconds.
        await Wait.Seconds(8, Timing.Unscaled);
        clock.Speed = 1;
        var window = TheGame.GetClass<GamePresenter>();
        await window.LoadWindow(default);
        window.ShowWindow(isIntroduced);
        TheGame.GetClass<GameController>().ForceSetMatchTime(134);
        TheGame.GetClass<ManaController>().SetManaAmount(match.PlayerId, 4);
        TheGame.GetClass<EventDispatcher>().Trigger(new OnGameStarted(match.CurrentGame!.Level!, match.PlayerId));
        if (isIntroduced) TheGame.GetClass<Screen>().Object.GetBelow<CombatBubblesHider>().Single().ForceShowBubbles();
    }
}
