/*
 * Plays a fixed film of five seconds and reports its end and any click on the picture. Build lays
 * out the strip, the countdown and the bar; Tick then adds up unscaled time and has Show place
 * everything from that one number, so no animation state is kept between frames. PracticeFilms
 * opens the view, listens to its events and destroys it.
 */
using Engine;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Services.Ads.Practice;

/// <summary>A strip of film that moves on by one toy each second, over a countdown. It cannot be skipped.</summary>
[Template("practice_film")]
public sealed class PracticeFilmView : BaseView, ITickable
{
    const float frameWidth = 620, frameHeight = 640, frameGap = 36, stripHeight = 820, hopHeight = 46;
    const int holesPerFrame = 6;
    /// <summary>The part of each second in which the strip moves.</summary>
    const float advance = .3f;

    /// <summary>The first and the last are only seen at the edges.</summary>
    static readonly string[] cast = ["drum", "duck", "mouse", "turtle", "ram", "balloon", "top"];
    static readonly Rarity[] backdrops = [Rarity.Rare, Rarity.Epic];

    [ZInject] readonly Clock clock = null!;

    readonly Stack strip = Row(0);
    readonly Image[] toys = [.. cast.Select(toy => Illustration($"cards/{toy}", 520))];
    readonly Text countdownLabel = Title("", 64);
    readonly Bar progressBar = new(30, Filling.Gold);
    readonly Button picture = new() { IsBackdrop = true };
    double played;

    public event Action? Clicked, Finished;

    public void Tick()
    {
        played += clock.UnscaledDelta;
        // Finished is raised again on each tick past the end, so the listener has to destroy the
        // view, as PracticeFilms.Finish does.
        if (played >= PracticeFilms.Seconds) Finished?.Invoke();
        else Show((float)played);
    }

    protected override Component Build()
    {
        strip.With([.. toys.Select(Frame)]).On(RowPlate()).Height(stripHeight).Pin(.5f, .5f);
        picture.With(strip).Object.Add(new Mask());
        var countdown = Row(28, Layers(countdownLabel.Pin(.5f, .5f)).Size(70, 90), progressBar.Grow()).Pad(120, 0, 130, 0);
        var film = Column(56,
            Title("ads_practice_title", 72),
            picture.Height(stripHeight),
            countdown,
            Sentence("ads_text"));
        return Layers(new Image(Dark(1)).Fill(), film.Width(Screen.Stage.X).Pin(.5f, .5f));
    }

    protected override void Created()
    {
        picture.Clicked += () => Clicked?.Invoke();
        Show(0);
    }

    static Component Frame(Image toy, int index)
    {
        var backdrop = Stage(backdrops[index % backdrops.Length], frameHeight).Width(frameWidth).With(toy.Pin(.5f, .5f));
        return Column(24, Holes(), backdrop, Holes()).Width(frameWidth + frameGap);
    }

    static Component Holes()
    {
        // A frame and its gap are 656 wide, so six holes stand about 109.3 apart with 53.3 between
        // them.
        const float pitch = (frameWidth + frameGap) / holesPerFrame, width = 56;
        return Row(pitch - width, [.. Enumerable.Range(0, holesPerFrame).Select(_ => new Image(Well(8, 1)).Size(width, 40))]);
    }

    void Show(float seconds)
    {
        countdownLabel.Value = $"{Math.Ceiling(PracticeFilms.Seconds - seconds)}";
        progressBar.Value = seconds / (float)PracticeFilms.Seconds;

        // Runs from 1 to 5 in a film of five seconds, which leaves toys 0 and 6 at the edges; a
        // longer film needs a longer cast.
        int star = 1 + (int)seconds;
        float arrival = Math.Min(1, seconds % 1 / advance);
        // Falls smoothly from 1 to 0 while the strip moves; the first toy starts in place. At 2.15
        // seconds star is 3, arrival .5 and behind .5, so the strip stands at (3 - 3 + .5) * 656 =
        // 328, half a frame short.
        float behind = star == 1 ? 0 : 1 - arrival * arrival * (3 - 2 * arrival);
        strip.Rect.AnchoredPosition = new((cast.Length / 2 - star + behind) * (frameWidth + frameGap), 0);

        // Zero while the strip moves, then one full sine wave: its absolute value gives two hops,
        // its sign tilts the toy to either side.
        float swing = MathF.Sin(Math.Max(0, seconds % 1 - advance) / (1 - advance) * MathF.Tau);
        foreach (var (index, toy) in toys.Index())
        {
            toy.Rect.AnchoredPosition = new(0, index == star ? MathF.Abs(swing) * hopHeight : 0);
            toy.Rect.Rotation = index == star ? swing * 5 : 0;
        }
    }
}
