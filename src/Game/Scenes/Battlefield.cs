/*
 * Runs one bot fight after another in this process and shows them through the client's own
 * systems. Created starts Play, which loads files, services and the environment once and then
 * loops: Begin sets up a battle, Play waits for its result, pauses and clears the field. Tick
 * meanwhile advances the battle and passes its messages on. The two halves share battle, feed,
 * playback and begun, which Begin replaces for each fight.
 */
using Engine;
using Halden.App;
using Halden.Combat.Biomes;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Data.Settings;
using Halden.Data.Sync;
using Halden.Match;
using Halden.Net;
using Quillfen.Network.Http;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Server.Combat;
using Server.Combat.Bot;

namespace Game.Scenes;

/// <summary>
/// A fight without players, to look at the battlefield: two opponents of the server play in this process, and the client
/// shows it from the lower end.
/// </summary>
[Template("scenes/battlefield")]
public sealed class Battlefield : Component, ITickable
{
    const double pause = 5;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly Scope project = null!;

    Battle? battle;
    PlayerFeed feed = null!;
    FeedPlayback playback = null!;
    double begun;

    /// <summary>The same one gives the same fights.</summary>
    public int Seed { get; init; } = Environment.TickCount;
    public string Map { get; init; } = "brook";
    /// <summary>Puts pieces on the field in place of the two opponents.</summary>
    internal Action<Battle>? Arrange { get; init; }

    protected override void Created()
    {
        Object.Add(new GameInstaller());
        Play().Forget();
    }

    public void Tick()
    {
        // Frames come before the first Begin, while Play is still loading.
        if (battle == null) return;
        // The battle catches up with the scaled clock, so a long frame can take several steps.
        // Once there is a result it stands still, also through the pause that follows.
        while (battle.Now < clock.Scaled - begun && battle.Result == null)
        {
            battle.Step();
            // The feed is emptied after each step, so the client gets the messages in the order of
            // the steps.
            foreach (var message in feed.Take()) playback.Deliver(message);
        }
    }

    /// <summary>One fight after the other.</summary>
    async Task Play()
    {
        await project.Get<StaticFileController>().LoadFrom(ServiceAddress.Local?.Authority ?? "server", Object.Life);
        await Task.WhenAll(project.Get<IEnumerable<IService>>().Select(service => service.LoadService(Object.Life)));
        if (project.Get<UserController>().Rating < 0) // Nobody has signed in.
            project.Get<QvCommandServer>().SimulateCommand(new OnSyncUserCommand
            {
                data = new() { nickname = "Player", biomes = new() { activeBiomeId = "biome_forest" } }
            });
        await project.Get<BiomeController>().InstantiateEnvironment(Object.Life);
        var content = new BattleContent(new(new DataParser()));
        // The seed goes up by one per fight: a Seed of 7 gives fights 7, 8, 9 and so on.
        for (int seed = Seed; ; seed++)
        {
            Begin(content, seed);
            await Wait.Until(() => battle!.Result != null, Object.Life);
            await Wait.Seconds(pause, Timing.Scaled, Object.Life);
            eventDispatcher.Trigger<OnGameClear>();
        }
    }

    void Begin(BattleContent content, int seed)
    {
        string[] cards = [.. content.Cards.Select(card => card.Id)];
        // Both decks are cut from one seeded shuffle: places 0 to 15 for the player, 16 to 31 for
        // the enemy. The content must therefore hold at least 32 cards.
        new Random(seed).Shuffle(cards);
        var settings = new MatchSettingsData { matchDuration = 170, startDelay = 0, startMana = 10, maxMana = 10 };
        battle = new(content, Map, settings, seed, new(PreparedMatch.Player, cards[..16], 3, _ => 3), new(PreparedMatch.Enemy, cards[16..32], 3, _ => 3));
        feed = battle.OpenFeed(battle.Sides[0]);
        // Tick measures the age of the battle from this moment.
        begun = clock.Scaled;
        PreparedMatch.Begin(TheGame.gameContainer!, content.Map(Map), [.. cards[..16].Select(card => new CardId(card))]);
        playback = new(TheGame.gameContainer!);
        // Needs the game that PreparedMatch.Begin has just set, since it reads the current level.
        playback.SpawnStartTowers(battle, feed);
        if (Arrange != null) Arrange(battle);
        else foreach (var side in battle.Sides) battle.Join(side, Strength.Master);
    }
}
