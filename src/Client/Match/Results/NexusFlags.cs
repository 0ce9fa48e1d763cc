/*
 * Lays out a row of places, each a faint outline with a flag image on top, and drops the taken
 * flags into them. The flag images are made once, so Build, Clear and Show all work on the same
 * objects. Show raises the flags' alpha but doesn't lower it first, so Clear has to come before it
 * for the fade to be seen.
 */
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Results;

/// <summary>The flags that a player has taken from the other's nexus; they drop into their places.</summary>
public sealed class NexusFlags : Widget
{
    const float size = 84, flagsOffset = 20, flagsShowTime = .25f, flagsDelayTime = .25f;

    readonly Image[] flags = [.. Enumerable.Range(0, Constants.maxNexusStates).Select(_ => Icon("flag_score", size, 4))];

    public void Clear() => Array.ForEach(flags, flag => flag.Alpha = 0);

    /// <param name="count">More than there are places count as all.</param>
    public Tween Show(int count)
    {
        var sequence = new Sequence(Object);
        foreach (var (i, flag) in flags.Take(count).Index())
        {
            // The resting place is read from the flag itself, so flags must stand still when Show
            // is called.
            var place = flag.Rect.AnchoredPosition;
            flag.Rect.AnchoredPosition = place + new Vector2(0, flagsOffset);
            // Flag i falls from i × 0.25 s, just as the one before it lands: three flags start at
            // 0, 0.25 and 0.5 s and are done at 0.75 s.
            sequence.Insert(flagsDelayTime * i, flag.Rect.MoveTo(place, flagsShowTime).Ease(Ease.InExpo));
            sequence.Insert(0, flag.FadeTo(1, flagsShowTime).Ease(Ease.InExpo));
        }
        return sequence;
    }

    protected override Component Build() => Row(2, [.. flags.Select(flag => Layers(Place(), flag.Pin(.5f, .5f)).Size(size, size))]);

    static Image Place()
    {
        var place = Icon("flag_score", size, 0, Colors.Outline).Pin(.5f, .5f);
        place.Alpha = .4f;
        return place;
    }
}
