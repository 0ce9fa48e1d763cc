using Engine;
using Halden.Common;
using Halden.Scenarios;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hud;

/// <summary>The time that is left. Without a limit there is nothing to show.</summary>
public sealed class GameTimerLabel : Widget, ITickable
{
    static readonly SKColor pauseColor = Colors.Quiet, unpauseColor = Colors.Cream;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;

    readonly Text label = Label("", 50);
    readonly Stack plate = Column(-4);
    int shown = -1;

    public void Tick()
    {
        plate.Object.Active = gameService is { HasGame: true, HasTimeLimit: true };
        if (!plate.Object.Active || (int)gameController.GetTimeLeft() is var seconds && seconds == shown) return;
        shown = seconds;
        label.Value = Helper.FormatTimer(seconds);
    }

    /// <summary>
    /// Lessons hide the clock by this object. The mascot hides the whole widget and <see cref="Tick"/> the plate, so none of
    /// the three shows what another has hidden.
    /// </summary>
    protected override void Created() => plate.Object.Parent!.Add(new TutorialUILocator("timer"));

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnGameTimerPause>(OnGameTimerPause);
        Show(gameController.IsTimerPause);
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnGameTimerPause>(OnGameTimerPause);

    protected override Component Build() =>
        Layers(plate.With(new TimeLeftWarning().Fill(), Small("game_time", Colors.Sentence, 25), label).Pad(0, 8, 0, 4).On(FieldPlate()).Fill()).Size(196, 98);

    void OnGameTimerPause(OnGameTimerPause ev) => Show(ev.Pause);
    void Show(bool isPaused) => label.Color = isPaused ? pauseColor : unpauseColor;
}
