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
    int count;
    double time;

    public void Click(Pointer pointer)
    {
        count = clock.Unscaled - time > longestPause ? 1 : count + 1;
        time = clock.Unscaled;
        if (count < taps) return;
        count = 0;
        Flash();
        eventDispatcher.Trigger<OnSendFullSkein>();
    }

    void Flash()
    {
        var graphic = Object.Get<Graphic>()!;
        new Sequence(Object).Append(graphic.ColorTo(sent, 1)).Append(graphic.ColorTo(graphic.Color, 1));
    }
}
