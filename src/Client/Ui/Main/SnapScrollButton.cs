/*
 * Builds a narrow and a wide face for one tab and shows one at a time. The pager calls
 * SetActiveState at setup and whenever it goes to a page, which also sets the width. Highlight
 * works on the narrow face, and StopHighlight ends it when the time is over, when the pages settle
 * on another one or when the button is disabled.
 */
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Services.Audio;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Main;

/// <summary>A button of the tab bar: an icon alone, or wide with its name while its page is shown.</summary>
public sealed class SnapScrollButton : Button
{
    /// <summary>
    /// Five buttons, one of them active, fill the bar exactly: 4 × 172.5 + 390 = 1080.
    /// </summary>
    const float activeWidth = 390, inactiveWidth = 172.5f;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    readonly Stack inactiveContainer, activeContainer;
    readonly Image line = new Image(new FillFace(Colors.Of("#5A4A8C"), Colors.Of("#5A4A8C"), 0, Gloss: 0)) { CatchesTaps = false }.Size(3, 100);
    readonly Image shakeHighlight, glow = Shine(110);
    readonly Vector2 initialPosition;
    CancellationTokenSource? cts;

    public SnapScrollButton(string icon, string name)
    {
        shakeHighlight = Icon(icon, 78, 4).Pin(.5f, .5f, 0, 8);
        // Read only after the icon is pinned, because a shake stopped halfway is undone by going
        // back to this place.
        initialPosition = shakeHighlight.Rect.AnchoredPosition;
        // The line belongs to the narrow face, so it vanishes with it on the active button,
        // whatever HasLine was set to.
        inactiveContainer = Layers(glow.Pin(.5f, .5f, 0, 8), shakeHighlight, line.Pin(1, .5f));
        activeContainer = Layers(Icon(icon, 112, 5).Pin(.5f, 1, 0, -58), Label(name, 38).Pin(.5f, 1, 0, -146)).On(new ActiveFace());
        this.With(inactiveContainer.Fill(), activeContainer.Fill(new Edges(6, -22, 6, 0)));
        Object.Add(new Image());
        Object.Add(new ButtonPlaySound(AudioConstant.tabChange));
        Object.Name = name;
        glow.Object.Active = false;
    }

    public event Action? OnClick
    {
        add => Clicked += value;
        remove => Clicked -= value;
    }

    /// <summary>A thin line parts it from the next button.</summary>
    public bool HasLine { set => line.Object.Active = value; }

    public void SetActiveState(bool isActive)
    {
        IsInteractable = !isActive;
        inactiveContainer.Object.Active = !isActive;
        activeContainer.Object.Active = isActive;
        this.Size(isActive ? activeWidth : inactiveWidth, 172);
    }

    /// <summary>Shakes the icon and lights it up for some seconds, or until the player turns to another page.</summary>
    public async Task Highlight(float time)
    {
        // Cancels the wait of an earlier highlight and puts the icon back at rest, so that shakes
        // do not add up.
        StopHighlight();
        cts = CancellationTokenSource.CreateLinkedTokenSource(Object.Life);
        var token = cts.Token;
        shakeHighlight.Rect.Shake(14, time * .25f, 5);
        glow.Object.Active = true;
        await Wait.Seconds(time, Timing.Scaled, token);
        StopHighlight();
    }

    /// <summary>
    /// The event comes once the pages have settled on another one, so the shaking goes on while
    /// they still move.
    /// </summary>
    protected override void Enabled() => eventDispatcher.Subscribe<OnScrollElementChanged>(StopHighlight);

    protected override void Disabled()
    {
        base.Disabled();
        eventDispatcher.Unsubscribe<OnScrollElementChanged>(StopHighlight);
        StopHighlight();
    }

    void StopHighlight()
    {
        cts?.Cancel();
        cts = null;
        // The shake must end before the place is restored, or it would move the icon again.
        shakeHighlight.Object.KillTweens();
        shakeHighlight.Rect.AnchoredPosition = initialPosition;
        glow.Object.Active = false;
    }

    sealed record ActiveFace : Sprite
    {
        public override float Margin => 8;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            area.Bottom += 40; // The lower corners lie beyond the window.
            canvas.Fill(Brush.Cut(area.Grow(4), 28), Colors.Outline);
            using var shape = Brush.Cut(area, 26);
            canvas.Shade(shape, area, Colors.Of("#7A66C0"), Colors.Of("#43346F"));
            canvas.Facet(shape, area, .08f);
            canvas.Shade(Brush.Cut(area.Grow(-2), 25), area, 4,
                (0, Colors.Of("#D3C6FF", .95f)), (.35f, Colors.Of("#D3C6FF", .1f)), (1, Colors.Of("#D3C6FF", 0)));
        }
    }
}
