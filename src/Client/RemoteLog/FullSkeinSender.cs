/*
 * Counts taps on the object's graphic and, at the fifth, flashes it and triggers OnSendFullSkein;
 * the sending is left to subscribers.
 */
using Engine;
using Quillfen.Stratum.Events;
using SkiaSharp;

namespace Halden.RemoteLog;

/// <summary>Five quick taps on its object's picture send the whole log.</summary>
public sealed class FullSkeinSender : Component, IClickable
{
    const int taps = 5;
    const double longestPause = 1;
    static readonly SKColor sent = new(255, 235, 4);

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly Clock clock = null!;
    Graphic graphic = null!;
    SKColor color;
    int count;
    double time;

    protected override void Created()
    {
        graphic = Object.Get<Graphic>()!;
        graphic.CatchesTaps = true;
        // Kept from the start, so a flash begun during another still ends in the right colour.
        color = graphic.Color;
    }

    public void Click(Pointer pointer)
    {
        // The pause is measured from the previous tap, not the first, so five taps may span up to
        // four seconds.
        count = clock.Unscaled - time > longestPause ? 1 : count + 1;
        time = clock.Unscaled;
        if (count < taps) return;
        count = 0;
        new Sequence(Object).Append(graphic.ColorTo(sent, 1)).Append(graphic.ColorTo(color, 1));
        eventDispatcher.Trigger<OnSendFullSkein>();
    }
}
