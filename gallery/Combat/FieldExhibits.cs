/*
 * Stages the battlefield, its figures and its effects as scenes to look at. The battles go through
 * the private Fight, which plays a seeded Battlefield forward at high speed and then returns the
 * clock to normal. The sheets of models, effects and motions fill a FigureSheet cell by cell
 * instead. The group sizes given to its constructor must match the Show calls that follow, because
 * the sheet chooses its row length from them.
 */
using Engine;
using Game.Scenes;
using Halden.Art;
using Halden.Art.Effects;
using Halden.Combat.Biomes;

namespace Gallery.Combat;

static class FieldExhibits
{
    static readonly string[]
        towers = [.. Ids<TowerFigure>()], units = [.. Ids<UnitFigure>()],
        effects =
        [
            "effect_boom", "effect_heal", "effect_bolt", "effect_dark", "effect_snow", "effect_ward",
            "effect_beat", "effect_parcel", "effect_flame", "effect_capture", "effect_wave",
        ];

    [Exhibit("field", After = 1.9)]
    static void Field(Scenes scenes) => scenes.Replace("sheet").Add(new SampleBattle());

    /// <summary>Two opponents of the server after a minute and a half.</summary>
    [Exhibit("battlefield", After = 10)]
    static Task Fight(Scenes scenes, Clock clock) => Fight(scenes, clock, seed: 3);

    [Exhibit("winter", After = 10)]
    static Task FightInWinter(Scenes scenes, Clock clock, BiomeService biomes)
    {
        // The biome is chosen before the battlefield is built, so that the field is created with
        // winter already active.
        biomes.SetActiveBiome("biome_winter");
        return Fight(scenes, clock, seed: 5);
    }

    [Exhibit("arena_orchard", After = 10)]
    static Task Orchard(Scenes scenes, Clock clock) => Fight(scenes, clock, seed: 3, "orchard");

    [Exhibit("arena_causeway", After = 10)]
    static Task Causeway(Scenes scenes, Clock clock) => Fight(scenes, clock, seed: 3, "causeway");

    [Exhibit("arena_rockery", After = 10)]
    static Task Rockery(Scenes scenes, Clock clock) => Fight(scenes, clock, seed: 3, "rockery");

    static async Task Fight(Scenes scenes, Clock clock, int seed, string map = "brook")
    {
        scenes.Replace("sheet").Add(new Battlefield { Seed = seed, Map = map });
        clock.Speed = 10;
        // Nine unscaled seconds at tenfold speed make about 90 seconds of battle.
        await Wait.Seconds(9, Timing.Unscaled);
        clock.Speed = 1;
    }

    /// <summary>As a match of survival begins: most of the field is still to be found.</summary>
    [Exhibit("fog", After = 1.8)]
    static async Task Fog(Scenes scenes)
    {
        scenes.Replace("sheet").Add(new SampleBattle());
        var fog = new Fog(11, 17);
        scenes.Active!.Add(fog.Object);
        await Wait.Seconds(1, Timing.Scaled);
        // Opens the cells less than 5.5 away from cell (5, 3): (0, 5) is about 5.39 away and is
        // revealed, (0, 6) is about 5.83 away and stays hidden.
        for (int x = 0; x < 11; x++)
            for (int z = 0; z < 17; z++)
                if (new System.Numerics.Vector2(x - 5, z - 3).Length() < 5.5f) fog.Reveal(x, z);
    }

    [Exhibit("models", After = .45)]
    static void Models(Scenes scenes, Screen screen)
    {
        // The second group has three cells more than there are units, for the ghost, frozen and
        // hit figures at the end.
        var sheet = new FigureSheet(scenes, screen, new(1.5f, 1.95f), 1, towers.Length, units.Length + 3);
        foreach (string id in towers) sheet.Show(id, new(1.2f, Aim: -20), Palette.Player, id);
        sheet.BeginRow();
        foreach (string id in units) sheet.Show(id, new(1.08f, 1), Palette.Enemy, id, 160);
        // The default colour in these three looks has no effect, since Show overwrites Side with
        // the palette colour.
        sheet.Show("cannon", new(0), Palette.Player, "under construction", look: new(default, .65f, Matter: Matter.Ghost));
        sheet.Show("mage", new(0), Palette.Enemy, "frozen", look: new(default, Frost: 1));
        sheet.Show("kettle", new(0), Palette.Enemy, "hit", look: new(default, Flash: .7f));
    }

    /// <summary>Each effect at five moments of its life.</summary>
    [Exhibit("effects", After = 8)]
    static void Effects(Scenes scenes, Screen screen)
    {
        const int steps = 5;
        const float large = .6f, huge = .3f;
        var sheet = new FigureSheet(scenes, screen, new(3.6f, 2.5f), steps, 1, effects.Length);
        // The four marks and the chalk effect fill one run of five, which is the whole first
        // group.
        foreach (string key in (string[])["mark_haste", "mark_ward", "mark_chill", "mark_chalk"]) sheet.Show(key, 7, key).Forget();
        sheet.Show("effect_chalk", 7, "effect_chalk", large).Forget();
        sheet.BeginRow();
        foreach (string key in effects)
            for (int step = 0; step < steps; step++)
            {
                float part = .05f + step * .2f, life = ((Effect)Template.Make<Visual>(key)!).Life;
                float scale = key switch { "effect_wave" => huge, "effect_snow" or "effect_ward" or "effect_beat" => large, _ => 1 };
                // Each copy starts just early enough to have lived its part when 8 scaled seconds
                // have passed. With a life of 2, step 2 has part .45, so it starts at 7.1 and is
                // .9 old by then.
                sheet.Show(key, 8 - part * life, step == 0 ? key : "", scale).Forget();
            }
    }

    [Exhibit("motions", After = .1)]
    static void Motions(Scenes scenes, Screen screen)
    {
        string[] all = [.. towers, .. units];
        const int steps = 9;
        var sheet = new FigureSheet(scenes, screen, new(1.5f, 2.35f), steps, all.Length);
        for (int i = 0; i < all.Length; i++)
        {
            // Units come after the towers in the joined array, so the index alone tells them
            // apart.
            bool isUnit = i >= towers.Length;
            for (int step = 0; step < steps; step++)
            {
                float part = step % 3 / 3f;
                // Nine steps make three phases of three, and part runs through 0, 1/3 and 2/3 in
                // each. Step 4 is the second moment of the second phase, with Shot at about .187.
                Motion motion = (step / 3) switch
                {
                    0 => isUnit ? new(part / 1.5f, 1) : new(1, Age: part * .35f + .05f),
                    1 => new(1 + part * .5f, Shot: part * .5f + .02f, Aim: isUnit ? 0 : -30),
                    _ => new(1, Dead: part * (isUnit ? .6f : 1.2f) + .1f),
                };
                sheet.Show(all[i], motion, i % 2 == 0 ? Palette.Player : Palette.Enemy, turn: isUnit ? 150 : 0);
            }
        }
    }

    /// <summary>
    /// The figure's type sorts the ids into towers and units; the nexus is excluded by name and so
    /// appears on neither sheet.
    /// </summary>
    static IEnumerable<string> Ids<T>() => Figures.Ids.Where(id => id != "nexus" && Figures.Get(id) is T);
}
