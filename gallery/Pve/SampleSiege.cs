/*
 * Plays a survival match by itself, with client and server in one process. Begin signs in a guest,
 * writes his cards, level and region straight into the server's stores, has the client fetch them,
 * and starts the match. Only then does it put its object into a lasting scene, which sets Tick
 * going. Tick asks a server-side Defender for the next move and carries it out through the
 * client's deck and build event, so the move takes the client's own way to the server.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Match;
using Halden.Match.Input;
using Halden.Net;
using Halden.Pve;
using Halden.Scenarios;
using Halden.Ui.Main;
using Halden.Ui.Splash;
using Quillfen.Network.Sockets;
using Quillfen.Stratum.Events;
using Server.Combat.Bot;
using Server.Host;
using Server.Links;
using Server.Matches;
using Server.Players;
using Server.Survival;

namespace Gallery.Pve;

/// <summary>
/// A survival match against the server in memory. One of the server's plain players chooses the cards, the client plays
/// them.
/// </summary>
public sealed class SampleSiege(Scope game) : Component, ITickable
{
    /// <summary>
    /// The game must have been built with MemorySockets that hold a server, as SampleApp.Create
    /// does; with another socket factory the cast throws on construction.
    /// </summary>
    readonly LocalServer server = ((MemorySockets)game.Get<IWebSocketFactory>()).Server!;

    /// <summary>
    /// The match for which the defender was made; Tick compares it with the running one to notice a
    /// new match.
    /// </summary>
    SurvivalMatch? match;
    Defender? defender;

    PlayerId Player => game.Get<UserController>().UserId;

    /// <summary>Starts the game anew as a guest and enters a region; ends when the match has begun.</summary>
    /// <param name="cardLevel">Of all the guest's cards.</param>
    public async Task Begin(App app, string regionId, int cardLevel)
    {
        await game.Get<ConnectionController>().Disconnect(default);
        game.Get<TutorialController>().SkipsLessons = true;
        app.Begin();
        await Wait.Until(() => SignIn(app.Screen.Object));
        // Cards of level 0 stay as they are. ToArray ends the reading of the store before the
        // first Save writes to it.
        var cards = server.Get<CardStore>();
        foreach (var card in cards.All(Player).Where(card => card.Level > 0).ToArray())
            cards.Save(Player, card with { Level = cardLevel });
        var record = server.Get<PlayerStore>().Get(Player);
        record.Level = 3 * cardLevel;
        server.Get<PlayerStore>().Save(record);
        server.Get<RegionStore>().Save(Player, new(regionId, OpensAt: 0));
        // The stores were changed behind the client's back, so it has to ask for cards and regions
        // again. The second call is awaited before GetRegion reads the region below.
        await game.Get<QvCommandServer>().SendCommandAndForget<ForceSyncCardsCommand>();
        await game.Get<QvCommandServer>().SendCommandWithTransaction<ForceSyncPveCommand>(default);

        game.Get<GlobalStateController>().StartPvE(regionId, game.Get<PveService>().GetRegion(regionId)!.MapId);
        await game.Get<EventDispatcher>().WaitTrigger<OnGameStarted>(default);
        app.Scenes.Lasting.Add(Object);
    }

    /// <summary>Plays while it stands in a scene.</summary>
    public void Tick()
    {
        // Both sides must be ready: the server has a survival match for this player and the
        // client's game is valid.
        if (server.Get<Matches>().Of(Player) is not SurvivalMatch running || !game.Get<GameService>().IsValidGame) return;
        // A defender is tied to the siege of one match, so another match needs a new one.
        if (running != match) defender = new(running.Siege, DefenderStyle.Roamer, new(1));
        match = running;
        var deck = TheGame.GetClass<GameDeckController>();
        // Think comes last, so it is not asked while the deck is locked or the clock stands still.
        // A move without a cell is dropped.
        if (deck.IsLocked || game.Get<Clock>().Scale == 0 || defender!.Think() is not { Cell: { } cell } card) return;
        // A card that is no bonus must lie in one of the hand's slots 0 to 3, or First throws.
        if (card.IsBonus) deck.SelectBonusSlot(Player, true);
        else
            deck.SelectSlot(
                Player, Enumerable.Range(0, 4).First(slot => deck.PeekFromHand(Player, false, slot)?.Id.Value == card.Card));
        // The build event takes a screen pixel, so the cell goes through world coordinates and the
        // camera first.
        var pixel = game.Get<World>().MainCamera!.ToPixels(Map.CellToWorld(cell, 0));
        game.Get<EventDispatcher>().Trigger(new OnTryBuildTowerFromHand(pixel));
    }

    /// <summary>Answers what the start asks; true once the menu is free.</summary>
    bool SignIn(SceneObject screen)
    {
        // Wait.Until calls this again and again, so a button is clicked whenever it is live, and
        // one that is absent is passed over.
        foreach (string name in (string[])["neutralButton", "guestLogin"])
            if (screen.Find(name) is { IsLive: true } button) button.Get<Button>()!.Click();
        return game.Get<MainPresenter>().IsShown && !game.Get<SplashPresenter>().IsShown;
    }
}
