using Engine;
using Halden.Match;
using Halden.Pve.Waves;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Hud;

/// <summary>
/// A minute of the match as a scale that moves to the left, with a mark for each wave and an arrow at the present.
/// </summary>
public sealed class WaveTimeline : Widget, ITickable
{
    /// <summary>Seconds that it spans, and beyond its ends those in which a mark is still drawn.</summary>
    const float progressBarRange = 60, margin = 64 / progressBarRange;
    const float arrowShare = .25f;
    /// <summary>A wave pulses in this share of the bar before the arrow.</summary>
    const float arrowHighlightRange = .3f, arrowHighlightSpeed = 4, arrowHighlightAddScale = .5f;
    const float waveStartScale = .6f, waveStartAlpha = .6f, waveEndingAlpha = .5f;
    const float markSize = 62;

    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly WaveSettingsService waveSettingsService = null!;

    readonly TimeTicks pattern = new(12);
    readonly Stack wavesParent = Layers(), arrow = Layers();
    readonly List<Image> wavePool = [];

    int[] waveTimes = [];

    public void Tick()
    {
        const float lead = arrowShare * progressBarRange;
        if (!gameService.IsValidGame) return;
        // The waves' times count from the start of the clock, start delay included.
        float now = gameController.GetGameTime(noStartDelay: false);
        int used = 0;
        foreach (int time in waveTimes)
        {
            if (time < now - lead - margin || time >= now + progressBarRange - lead + margin) continue;
            if (used == wavePool.Count) AddMark();
            Place(wavePool[used], time - now);
            used++;
        }
        for (int i = 0; i < wavePool.Count; i++) wavePool[i].Object.Active = i < used;
        pattern.Offset = now / progressBarRange;
    }

    protected override void Started() => waveTimes = [.. waveSettingsService.GetWaveTimes(gameService.CurrentGame!.MapId)];

    protected override Component Build()
    {
        var needle =
            new Image(new FillFace(Filling.Gold.Top, Filling.Gold.Bottom, 2, Outline: 3, Gloss: 0)) { CatchesTaps = false };
        var head = Node(26, Filling.Gold.Top, Filling.Gold.Bottom);
        arrow.With(needle.Size(6, 70).Pin(.5f, .5f), head.Pin(.5f, .5f, 0, 40));
        var scale = Layers(pattern.Fill(), arrow.Pin(arrowShare, .5f), wavesParent.Fill());
        var channel = Layers(scale.Fill(new(22, 0, 22, 0))).On(Well(14, .8f));
        return Layers(channel.Fill(11)).On(FieldPlate(22)).Height(78);
    }

    void AddMark()
    {
        var mark = new Image(new WaveFace()) { CatchesTaps = false }.Size(markSize, markSize).Pin(0, .5f).Named("wave");
        wavesParent.With(mark);
        wavePool.Add(mark);
    }

    /// <param name="seconds">Until the wave comes; negative when it has.</param>
    void Place(Image mark, float seconds)
    {
        float ahead = seconds / progressBarRange, place = arrowShare + ahead;
        float scale = ahead > 0 ? float.Lerp(1, waveStartScale, ahead) : float.Lerp(waveStartScale, 1, place / arrowShare);
        if (ahead is > 0 and < arrowHighlightRange)
            scale *= 1 + arrowHighlightAddScale * Ease.PingPong(seconds * arrowHighlightSpeed);
        mark.Alpha = ahead > 0
            ? float.Lerp(1, waveStartAlpha, ahead)
            : float.Lerp(waveStartAlpha, waveEndingAlpha, place / arrowShare);
        mark.Rect.Scale = new(scale);
        mark.Rect.AnchoredPosition = new(wavesParent.Rect.Size.X * place, 0);
    }
}
