using Engine;
using Halden.App;
using Halden.Pve.Pause;

namespace Gallery.Pve;

/// <summary>Survival matches as they are really played.</summary>
static class SiegeExhibits
{
    [Exhibit("survival_intro", After = 6)]
    static Task Intro(App app) => Begin(app, "pond");

    [Exhibit("survival_match", After = 62)]
    static Task Lawn(App app) => Begin(app, "lawn");

    [Exhibit("survival_match_hill", After = 62)]
    static Task Hill(App app) => Begin(app, "hill");

    [Exhibit("survival_pause", After = 16)]
    static async Task Pause(App app)
    {
        await Begin(app, "reeds");
        await Wait.Seconds(9, Timing.Unscaled);
        await TheGame.GetClass<GamePausePresenter>().LoadAndShowWindow(default);
    }

    static Task Begin(App app, string region) => new SampleSiege(app.Scope).Begin(app, region, cardLevel: 8);
}
