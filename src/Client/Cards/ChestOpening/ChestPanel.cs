using System.Numerics;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>Something that comes out of a chest, is looked at and goes.</summary>
public abstract class ChestPanel : Widget
{
    const float showTime = .6f, infoShowTime = .25f, lifeTime = .55f, fadeTime = .2f;
    static readonly Vector2 place = new(0, 340);

    /// <summary>What flies, and what is said of it when it has arrived.</summary>
    protected readonly Stack flying = Layers(), info = Layers();
    readonly Group all = new(), explanation = new();

    protected override Component Build()
    {
        info.Object.Add(explanation);
        return Layers(info.Fill(), flying.Pin(.5f, .5f, place.X, place.Y));
    }

    protected override void Created()
    {
        Object.Add(all);
        Object.Active = false;
    }

    /// <summary>Its parts can be filled from now on.</summary>
    protected void Begin()
    {
        Object.Active = true;
        all.Alpha = 1;
        explanation.Alpha = 0;
        flying.Rect.Scale = Vector2.Zero;
    }

    protected Task FlyOut(Vector2 from, CancellationToken token)
    {
        flying.Rect.Position = from;
        return new Sequence(Object).Append(flying.Rect.MoveTo(place, showTime).Ease(Ease.OutBack)).Join(flying.Rect.ScaleTo(1, showTime)).ToFrameTask(token);
    }

    protected Task Explain(CancellationToken token) => explanation.FadeTo(1, infoShowTime).ToFrameTask(token);

    protected async Task Leave(CancellationToken token)
    {
        await Wait.Seconds(lifeTime, Timing.Scaled, token);
        await all.FadeTo(0, fadeTime).ToFrameTask(token);
        Object.Active = false;
    }
}
