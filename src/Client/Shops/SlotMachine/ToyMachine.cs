/*
 * Draws the cabinet and animates it frame by frame. Run and Stop only change state, and Tick turns
 * that state into lamp brightness and the angle of the key. Two fields carry it: rattle, the
 * repeating sound whose being alive means that the machine runs, and flashEnd, the clock time
 * until which a win is shown. The reels come in through AddReel, which fills a row that exists
 * from construction, so it does not have to wait for Build.
 */
using Engine;
using Halden.Common;
using Halden.Services.Audio;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SlotMachine;

/// <summary>The tin cabinet around the reels. While it runs, its wind-up key turns and its lamps chase each other.</summary>
public sealed class ToyMachine : Widget, ITickable
{
    const int lampsInRow = 9;
    const float idleLampTime = .8f, runningLampTime = .1f, keyTurnsASecond = 1.4f, flashTime = 1.2f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly Clock clock = null!;
    readonly Image windUpKey = new(new WindUpKeyFace()) { CatchesTaps = false };
    readonly Image winLight = new(new FillFace(Filling.Gold.Top, Filling.Gold.Bottom, 0, Gloss: 0)) { CatchesTaps = false, Alpha = 0 };
    readonly Image[] lamps = [.. Enumerable.Range(0, lampsInRow).Select(_ => Node(30, Filling.Gold.Top, Filling.Gold.Bottom, .5f))];
    readonly Stack body = Layers(), drums = Row(12);
    readonly Sparks sparks = new();
    Tween? rattle;
    float keyTurns;
    double flashEnd;

    /// <summary>The display at the top, and the tray below the reels.</summary>
    public Stack Marquee { get; } = Layers();
    public Stack Tray { get; } = Layers();

    /// <summary>
    /// Stop kills the tween but keeps the reference, so the answer comes from the tween's own flag
    /// and not from the null check alone.
    /// </summary>
    bool IsRunning => rattle is { IsRunning: true };

    public void AddReel(Reel reel)
    {
        var drum = Layers(reel.Pin(.5f, .5f)).On(new DrumFace()).Size(196, 420);
        drum.Object.Add(new Mask());
        drums.With(drum);
    }

    public void Run()
    {
        audioController.PlaySound(AudioConstant.windUp);
        rattle = new Sequence(Object)
            .Append(() => audioController.PlaySound(AudioConstant.reelTurn)).Pause(Reel.TurnSoundTime).Repeat(Rounds.Restart);
    }

    public void Stop(bool hasWon)
    {
        rattle?.Kill();
        if (!hasWon) return;
        // The lamps flash for as long as winLight takes to fade, as both use flashTime.
        flashEnd = clock.Scaled + flashTime;
        sparks.Play();
        winLight.Alpha = .55f;
        winLight.FadeTo(0, flashTime);
        body.Rect.PunchScale(new(.025f), .5f);
    }

    public void Tick()
    {
        bool isFlashing = clock.Scaled < flashEnd;
        // While the machine runs, a clock of 0.35 s gives beat 3, which lights lamps 0, 3 and 6; a
        // tenth of a second later lamps 1, 4 and 7 follow. During a flash all lamps go on and off
        // together instead.
        int beat = (int)(clock.Scaled / (IsRunning || isFlashing ? runningLampTime : idleLampTime));
        for (int i = 0; i < lamps.Length; i++)
        {
            bool isLit = isFlashing ? beat % 2 == 0 : i % 3 == beat % 3;
            lamps[i].Alpha = isLit ? 1 : .45f;
        }
        // The key is flat and seen from the side; it runs on until it shows its face again.
        float halfTurn = MathF.Ceiling(keyTurns * 2) / 2, turned = keyTurns + keyTurnsASecond * clock.Delta;
        // Stopped at 1.3 turns, the key has a halfTurn of 1.5: it goes on to 1.5 and stays,
        // because rounding up 1.5 gives 1.5 again.
        keyTurns = IsRunning ? turned : Math.Min(turned, halfTurn);
        // Whole and half turns give the full width; the lower limit keeps the key from vanishing
        // when it is edge-on.
        windUpKey.Rect.Scale = new(1, Math.Max(.15f, MathF.Abs(MathF.Cos(keyTurns * MathF.Tau))));
    }

    protected override Component Build()
    {
        var window = Layers(
            drums.Pin(.5f, .5f),
            winLight.Size(612, 170).Pin(.5f, .5f),
            Node(52, Tone.Red.Top, Tone.Red.Bottom).Pin(0, .5f, 6, 0),
            Node(52, Tone.Red.Top, Tone.Red.Bottom).Pin(1, .5f, -6, 0));
        body.With(
            windUpKey.Size(150, 250).Pin(0, 0, -66, 510),
            new Image(new CabinetFace()).Fill(),
            Icon("crown", 130, 6).Pin(.5f, 1, 0, 6),
            Row(38, lamps).Pin(.5f, 1, 0, -296),
            Marquee.On(Well(30, .9f)).Size(540, 176).Pin(.5f, 1, 0, -158),
            window.Size(660, 468).Pin(.5f, 0, 0, 486),
            Tray.Size(612, 100).Pin(.5f, 0, 0, 160));
        // The sparks are a sibling of the body, so the punch in Stop does not scale them.
        return Layers(body.Fill(), sparks.Size(560, 560).Pin(.5f, 0, 0, 486)).Size(760, 1060);
    }
}
