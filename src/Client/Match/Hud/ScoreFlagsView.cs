/*
 * Shows one side's score as a strip of flags that appears when the other side's nexus changes
 * state. OnNexusStateChanged filters the event, and Play resets the pictures and builds one
 * sequence: the strip and its flags fade in, the newly earned ones are filled, and all fades out
 * again. lastState holds the score shown before, which tells old flags from new ones. Others can
 * wait for the end through WaitUntilAnimation.
 */
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hud;

/// <summary>
/// A side's score: a flag for each third that the opposing nexus has lost. It is seen for a while whenever it changes.
/// The player's strip stands left of the clock, the opponent's right of it; both fill from outside.
/// </summary>
public sealed class ScoreFlagsView : Widget
{
    const float showDelay = .1f, showTime = 1, lifeTime = 2, hideTime = .5f;
    const float fillerScale = 1.2f, fillDelayTime = .5f, fillTime = 1, fillPunchStrength = .1f, fillPunchDuration = .2f;
    const float size = 46, distance = 62;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;

    readonly FactionEnum faction;
    readonly Image background;
    /// <summary>
    /// Two pictures for each place: the dark flag, and over it the filler in the side's colour,
    /// seen once earned.
    /// </summary>
    readonly Image[] flags, flagFillers;

    Sequence? animation;
    int lastState;

    public ScoreFlagsView(FactionEnum faction)
    {
        this.faction = faction;
        var side = faction == FactionEnum.Player ? SideTone.Player : SideTone.Enemy;
        background = new Image(faction == FactionEnum.Player ? SidePlate(side, 18, 0) : SidePlate(side, 0, 18)) { CatchesTaps = false };
        flags = MakeFlags(Colors.Outline.Fade(.5f));
        flagFillers = MakeFlags(side.Top);

        Image[] MakeFlags(SkiaSharp.SKColor color) => [.. Enumerable.Range(0, Constants.maxNexusStates).Select(_ => Icon("flag_score", size, 3, color))];
    }

    /// <summary>At once when nothing moves.</summary>
    public Task WaitUntilAnimation(CancellationToken token) => Wait.Until(() => animation is not { IsRunning: true }, token);

    protected override void Created() => background.Object.Active = false;

    protected override void Enabled()
    {
        // A strip that is enabled again counts from nothing, so every flag up to the next score is
        // filled as new.
        lastState = 0;
        eventDispatcher.Subscribe<OnNexusStateChanged>(OnNexusStateChanged);
        eventDispatcher.Subscribe<OnRestart>(OnRestart);
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnNexusStateChanged>(OnNexusStateChanged);
        eventDispatcher.Unsubscribe<OnRestart>(OnRestart);
    }

    protected override Component Build()
    {
        float outwards = faction == FactionEnum.Player ? -1 : 1;
        // The first flag is the outermost: for the player the places are -62, 0 and 62, for the
        // opponent 62, 0 and -62.
        for (int i = 0; i < flags.Length; i++)
            foreach (var flag in (Image[])[flags[i], flagFillers[i]])
                background.With(flag.Pin(.5f, .5f, outwards * distance * (1 - i)));
        return background.Size(255, 66);
    }

    void OnRestart() => animation?.Kill();

    void OnNexusStateChanged(OnNexusStateChanged ev)
    {
        // A nexus of this strip's own side is the other strip's affair. A repeated state would
        // play the same score again.
        if (Helper.GetPlayerFaction(gameService, ev.Entity.PlayerId) == faction || ev.NexusState == lastState) return;
        Play(ev.NexusState);
        // Must follow Play, which still needs the old value.
        lastState = ev.NexusState;
    }

    void Play(int score)
    {
        background.Object.Active = true;
        background.Alpha = 0;
        for (int i = 0; i < flags.Length; i++)
        {
            flags[i].Alpha = 0;
            // The last Hide may have left the fillers at 0. They are kept from sight by Active
            // instead, and the new ones start larger so that they can shrink into place.
            flagFillers[i].Alpha = 1;
            flagFillers[i].Rect.Scale = new(i < lastState ? 1 : fillerScale);
            flagFillers[i].Object.Active = i < score && i < lastState;
        }
        // An older sequence would go on moving the same pictures.
        animation?.Kill();
        animation = new Sequence(Object).Pause(showDelay);
        ShowFlags(animation);
        // From 1 to 2 this is the flag at index 1. If the score falls from 2 to 0, Math.Min makes
        // the range 0..0, which is empty; 2..0 would throw.
        Fill(animation, flagFillers[Math.Min(lastState, score)..score]);
        Hide(animation);
        animation.Completed += () => background.Object.Active = false;
    }

    /// <summary>Shows the flags one after the other, with growing pauses.</summary>
    void ShowFlags(Sequence sequence)
    {
        // With three flags a fade takes a third of a second, and they start at .1, .43 and 1.1.
        float fade = showTime / flags.Length, start = showDelay;
        sequence.Append(background.FadeTo(1, showTime));
        for (int i = 0; i < flags.Length; i++)
        {
            start += i * fade;
            // Insert sets a time from the start of the sequence, so the flags appear while the
            // background is still fading in.
            sequence.Insert(start, flags[i].FadeTo(1, fade));
        }
        sequence.Pause(fillDelayTime);
    }

    static void Fill(Sequence sequence, Image[] earned)
    {
        // Done by a step of the sequence, so that the earned flags stay hidden until the strip has
        // appeared.
        sequence.Append(() =>
        {
            foreach (var flag in earned) flag.Object.Active = true;
        });
        Together(sequence, earned, flag => flag.Rect.ScaleTo(1, fillTime));
        Together(sequence, earned, flag => flag.Rect.PunchScale(new(fillPunchStrength), fillPunchDuration));
        sequence.Pause(lifeTime);
    }

    void Hide(Sequence sequence) => Together(sequence, [background, .. flags, .. flagFillers], part => part.FadeTo(0, hideTime));

    /// <summary>
    /// The first move is appended and the others join it, so all run side by side. An empty array
    /// adds no step, as when the score falls.
    /// </summary>
    static void Together(Sequence sequence, Image[] parts, Func<Image, Tween> move)
    {
        for (int i = 0; i < parts.Length; i++)
            if (i == 0) sequence.Append(move(parts[i]));
            else sequence.Join(move(parts[i]));
    }
}
