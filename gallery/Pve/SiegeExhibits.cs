using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Input;
using Halden.Pve;
using Halden.Pve.Battle;
using Halden.Pve.Pause;
using Quillfen.Stratum.Events;

namespace Gallery.Pve;

/// <summary>Survival matches as they are really played.</summary>
static class SiegeExhibits
{
    [Exhibit("survival_intro", typeof(SurvivalGameView), After = 6)]
    static Task Intro(App app) => Begin(app, "pond");

    [Exhibit("survival_match", After = 62)]
    static Task Lawn(App app) => Begin(app, "lawn");

    /// <summary>All that calls for the player at once: a wave, a bonus card, and a blow at his castle while he looks away.</summary>
    [Exhibit("survival_warnings", After = 29)]
    static async Task Warnings(App app, GameService match, CardService cards, World world, EventDispatcher events)
    {
        await Begin(app, "hill");
        await Wait.Seconds(26, Timing.Unscaled);
        TheGame.GetClass<GameDeckController>().SetBonusCard(match.PlayerId, cards.GetCardSync(new("mage")), default);
        TheGame.GetClass<SurvivalGamePresenter>().ShowWaveMessage(5);
        world.MainCamera!.Object.Get<CombatCamera>()!.Position += new Vector2(6.5f, 0);
        events.Trigger(new OnDamageTaken(TheGame.GetClass<EntityService>().GetNexus(match.PlayerId)!));
    }

    /// <summary>Two camps are defeated, the second one in this match.</summary>
    [Exhibit("survival_pause", typeof(GamePauseView), After = 16)]
    static async Task Pause(App app, PveService survival)
    {
        await Begin(app, "reeds");
        await Wait.Seconds(9, Timing.Unscaled);
        await TheGame.GetClass<GamePausePresenter>().LoadAndShowWindow(default);
        var window = app.Screen.Object.GetBelow<GamePauseView>().Single();
        window.ApplyCards(survival.GetRegion("reeds")!, [new(new("mage"), true, false), new(new("cannon"), true, true)]);
    }

    static Task Begin(App app, string region) => new SampleSiege(app.Scope).Begin(app, region, cardLevel: 8);
}
