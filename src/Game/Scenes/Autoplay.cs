using System.Numerics;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Combat.Maps;
using Halden.Match;
using Halden.Match.Hand;
using Halden.Ui;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Game.Scenes;

/// <summary>
/// Plays the whole game by itself, for measurements: match after match it drops cards at random on its own ground. It
/// plays the first match to its end and gives the later ones up after half a minute.
/// </summary>
[Template("scenes/autoplay")]
public sealed class Autoplay : Component
{
    /// <summary>Logged with the number of matches so far, once the menu has come to rest.</summary>
    public const string AtHome = "Autoplay is at home after";
    const double laterMatches = 30, rest = 8;
    const int finger = 0;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly Keyboard keyboard = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly Pointers pointers = null!;
    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly World world = null!;

    /// <summary>It goes on when the game has replaced this scene.</summary>
    protected override void Started() => Play().Forget();

    async Task Play()
    {
        globalStateController.Begin();
        for (int matches = 0; ; matches++)
        {
            await GoHome();
            EngineConsole.Log($"{AtHome} {matches}");
            await Wait.Seconds(1, Timing.Real);
            globalStateController.FindMatch();
            await Fight(matches == 0 ? double.PositiveInfinity : laterMatches);
        }
    }

    /// <summary>Confirms whatever is shown until home has been left alone for a while.</summary>
    async Task GoHome()
    {
        for (double since = clock.Real; clock.Real < since + rest;)
        {
            await Wait.Seconds(1, Timing.Real);
            if (guiController.GetCurrentPresenter(topBar: false) is MainPresenter) continue;
            keyboard.Edit(EditCommand.Enter);
            since = clock.Real;
        }
    }

    async Task Fight(double seconds)
    {
        await Wait.Until(() => gameService.IsValidGame);
        for (double end = clock.Real + seconds; gameService.IsValidGame && clock.Real < end;)
        {
            await DropCard();
            await Wait.Seconds(1, Timing.Real);
        }
        if (gameService.IsValidGame) TheGame.GetClass<GameController>().ForceEndGame();
    }

    async Task DropCard()
    {
        CardDrag[] cards = [.. screen.Object.GetBelow<CardDrag>()];
        MapCell[] ground = [.. mapController.GetBuildArea(gameService.PlayerId).Where(mapController.IsFree)];
        if (cards.Length == 0 || ground.Length == 0 || world.MainCamera is not { } camera) return;

        const int steps = 5;
        var from = screen.ToPixels(cards[Random.Shared.Next(cards.Length)].Rect.Position);
        var to = camera.ToPixels(Map.CellToWorld(ground[Random.Shared.Next(ground.Length)], 0));
        pointers.Down(finger, from);
        for (int step = 1; step <= steps; step++)
        {
            await Wait.NextFrame();
            pointers.Move(finger, Vector2.Lerp(from, to, step / (float)steps));
        }
        await Wait.NextFrame();
        pointers.Up(finger, to);
    }
}
