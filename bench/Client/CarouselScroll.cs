using Engine;
using Gallery.Lists;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Bench.Client;

/// <summary>A frame of a scrolling carousel of 100,000 rows, up to the calls that draw. Peer: the same with 100.</summary>
sealed class CarouselScrollTime : IMeasure
{
    public string Name => "carousel.scroll.time";
    public string Unit => "µs";

    public (double, double?) Take(Watch watch)
    {
        return (Time(100_000), Time(100));

        double Time(int rows)
        {
            using var carousel = new ScrollingCarousel(rows);
            return watch.Time(carousel.Frame) / 1e3;
        }
    }
}

/// <summary>What such a frame allocates when no row enters. Peer: the same with 100 rows.</summary>
sealed class CarouselScrollBytes : IMeasure
{
    public string Name => "carousel.scroll.bytes";
    public string Unit => "B";

    public (double, double?) Take(Watch watch) => (Bytes(100_000), Bytes(100));

    static double Bytes(int rows)
    {
        using var carousel = new ScrollingCarousel(rows);
        return Watch.Bytes(carousel.Frame, 1000);
    }
}

/// <summary>What it allocates for each row that enters: the row's new text and its layout. Peer: the same with 100 rows.</summary>
sealed class CarouselRowBytes : IMeasure
{
    public string Name => "carousel.row.bytes";
    public string Unit => "B";

    public (double, double?) Take(Watch watch) => (Bytes(100_000), Bytes(100));

    static double Bytes(int rows)
    {
        using var carousel = new ScrollingCarousel(rows);
        return Watch.Bytes(carousel.PassRow, 200);
    }
}

/// <summary>The gallery's list, rolling to and fro over the same number of rows from its middle on.</summary>
sealed class ScrollingCarousel : IDisposable
{
    const int frames = 200, framesForRow = 6;
    const float way = frames / framesForRow * 176;

    readonly MenuGame game = new();
    readonly SKNoDrawCanvas canvas = new(1080, 1920);
    readonly CarouselListPage page;
    readonly float start;
    int frame;

    public ScrollingCarousel(int rows)
    {
        page = new(rows);
        game.App.Screen.With(page.Fill());
        page.Object.GetBelow<PageBackground>().Single().Object.Destroy(); // Its gradient allocates at every painting.
        game.Frame();
        page.Presenter.InstantScrollToLine(rows / 2);
        start = page.View.CurrentScrollPosition;
        // By then every row on the way has been measured, and the compiler has finished with the frame.
        for (int i = 0; i < 30 * frames; i++) Frame();
    }

    /// <summary>Makes no step of the server, since its time is not the list's.</summary>
    public void Frame()
    {
        page.View.CurrentScrollPosition = start + way * Ease.PingPong((double)frame++ / frames);
        game.App.Screen.Draw(canvas, game.App.Frame());
    }

    public void PassRow()
    {
        for (int i = 0; i < framesForRow; i++) Frame();
    }

    public void Dispose()
    {
        canvas.Dispose();
        game.Dispose();
    }
}
