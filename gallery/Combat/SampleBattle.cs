/*
 * Builds a small battle by hand and repeats it every round without any game logic. Created sets up
 * the ground, towers, energy lines and units, and fills two lists: figures, with their attack time
 * and walking speed, and shots, with their shooter and target. Tick derives everything from the
 * scaled clock: it moves the walkers, triggers attacks, launches the listed shots into the flying
 * list and moves those until they land. The helpers Tower and Unit both go through Stand, which
 * enters a figure in the list that Tick reads.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Art.Effects;
using Halden.Art.Field;
using Halden.Combat.Biomes;
using Halden.Match.Hand;

namespace Gallery.Combat;

/// <summary>A moment of a match that goes round, to see the field full of life without a server.</summary>
sealed class SampleBattle : Component, ITickable
{
    /// <summary>
    /// Length of the loop in scaled seconds. Attack and shot times must lie below it, since the
    /// time within a round never reaches it.
    /// </summary>
    const float round = 1.5f;
    /// <summary>
    /// The first line is the far edge of the field, with the highest z. All lines need the same
    /// length, because the width is taken from the first.
    /// </summary>
    static readonly string[] map =
    [
        "....NNN....",
        "T...NNN...R",
        "....NNN....",
        ".#######...",
        ".#.....#..T",
        ".#.....##..",
        ".##.M...#..",
        "~~#....T#..",
        "~~=~~~~~=~~",
        "..#T....#~~",
        "..#...M.##.",
        "..##.....#.",
        "T..#.....#.",
        "...#######.",
        "....NNN....",
        "R...NNN...T",
        "....NNN....",
    ];

    [ZInject] readonly Clock clock = null!;
    /// <summary>
    /// Shot is the time within the round, and a negative one means no attack. Speed 0 stands still.
    /// Home is the middle of the walk.
    /// </summary>
    readonly List<(FigureView Figure, float Shot, float Speed, Vector3 Home)> figures = [];
    readonly List<(string Shot, FigureView From, FigureView To, bool Arc, float Start)> shots = [];
    /// <summary>
    /// Start is the running clock time here, not the time within the round as in shots, so a flight
    /// begun at .9 can last beyond the end of the round.
    /// </summary>
    readonly List<(Shot Shot, Vector3 From, Vector3 To, bool Arc, float Start)> flying = [];
    /// <summary>
    /// No round has the number -1, so the effects also appear on the first tick.
    /// </summary>
    int last = -1;

    protected override void Created()
    {
        Object.Add(new Landscape(Ground()).Object);
        Object.Add(new Forest().Object);
        Object.Add(new ForestWater().Object);
        Object.Add(View(map[0].Length, map.Length).Object);
        var nexus = Tower("nexus", 5, 1);
        var enemy = Tower("nexus", 5, 15, true);
        var relay = Tower("relay", 5, 5);
        var cannon = Tower("cannon", 4, 7, shot: .3f);
        var archer = Tower("archer", 7, 6, shot: .6f);
        var mage = Tower("mage", 1, 6, shot: .9f);
        var barracks = Tower("barracks", 1, 3, shot: 1.1f);
        var mine = Tower("mana_mine", 8, 1);
        var post = Tower("relay", 5, 11, true);
        var gun = Tower("rocket", 6, 9, true, shot: .2f);
        var lamp = Tower("ice_lamp", 3, 10, true, shot: .8f);
        var wizard = Tower("mage", 9, 11, true, shot: .5f);
        var basket = Tower("sewing_basket", 8, 13, true, shot: .4f);
        var jar = Tower("wasp_jar", 2, 15, true, shot: .1f);
        enemy.Object.Pose.LocalRotation = Turn(180);
        enemy.Damage = 1;
        // Each tower is linked to the one before it, so this call draws a chain from nexus to
        // relay, cannon, mage and barracks. The towers must already be in place, because the lines
        // copy their positions.
        Connect(nexus, relay, cannon, mage, barracks);
        Connect(relay, archer);
        Connect(nexus, mine);
        Connect(enemy, post, gun);
        Connect(post, lamp);
        Connect(post, wizard, basket);
        Connect(enemy, jar);
        lamp.Look = lamp.Look with { Frost = 1 };
        lamp.Object.Add(new Frost());
        var plan = Tower("archer", 7, 4);
        // A planned tower: it is made like the others, but without an attack time, and drawn as a
        // ghost with its build radius around it.
        plan.Look = plan.Look with { Matter = Matter.Ghost, Alpha = .65f };
        var reach = new BuildRadiusView();
        reach.SetCircle(2.4f);
        Place(reach, plan.Object.Pose.LocalPosition with { Y = Heights.Effect });

        Unit("guard", 2.2f, 5.5f, false, 1);
        Unit("horse", 1.95f, 6.9f, false, 1.4f);
        var striker = Unit("guard", 2.1f, 8.9f, false, 0, .1f);
        Unit("brute", 8, 6.5f, false, .5f);
        Unit("mouse", 8, 7.6f, false, 1.2f);
        Unit("wasp", 4.6f, 9, false, .8f, height: Heights.Flying);
        var guard = Unit("guard", 1.8f, 10, true, 0, .4f);
        Unit("turtle", 1.1f, 11.5f, true, .4f);
        var duck = Unit("duck", 8.1f, 9.3f, true, 1.2f);
        Unit("balloon", 9.7f, 8.9f, true, .5f, height: Heights.Flying);
        // The last number repeats the attack time given to the shooter, here .3 for the cannon.
        // Change both together, or the shot leaves out of step with the animation.
        shots.Add(("shot_ball", cannon, guard, true, .3f));
        shots.Add(("shot_arrow", archer, duck, false, .6f));
        shots.Add(("shot_magic", wizard, striker, false, .5f));
        shots.Add(("shot_magic", mage, guard, false, .9f));
        shots.Add(("shot_rocket", gun, mage, true, .2f));
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(4, 4), (6, 4), (8, 4), (4, 5), (6, 5), (7, 5), (8, 5), (4, 6), (5, 6), (5, 7), (6, 7), (7, 7)])
        {
            var cell = new Solid(Marks.Cell) { Look = new(Vector3.Lerp(Palette.Player, Vector3.One, .25f), Matter: Matter.Decal) };
            Place(cell, new(x + .5f, Heights.Cell, z + .5f));
        }
    }

    public void Tick()
    {
        float time = (float)clock.Scaled, part = time % round;
        foreach (var (figure, shot, speed, home) in figures)
        {
            var pose = figure.Object.Pose;
            var ahead = Vector3.Transform(Vector3.UnitZ, pose.LocalRotation);
            // The place is computed from Home each time, so no error builds up. At speed 1 the
            // figure goes from .3 behind Home to .3 ahead of it, then jumps back as the round
            // restarts.
            if (speed > 0) pose.LocalPosition = home + ahead * speed * .4f * (part - round / 2);
            // True in the tick that passes the attack time: for .3 and steps of .02, part .31
            // fires, and .33 no longer does.
            if (shot >= 0 && part >= shot && part - clock.Delta < shot) figure.Animator.SetTrigger("Attack");
        }
        foreach (var (key, from, to, arc, start) in shots)
            if (part >= start && part - clock.Delta < start)
            {
                var shot = Template.Make<Shot>(key)!;
                Place(shot, from.Muzzle.Pose.Position);
                // Both ends are fixed at launch, so the shot flies to where the target was and
                // does not follow it.
                flying.Add((shot, from.Muzzle.Pose.Position, to.HitTarget.Pose.Position, arc, time));
            }
        // Runs backwards so that RemoveAt does not shift entries still to be visited.
        for (int i = flying.Count - 1; i >= 0; i--)
        {
            var (shot, from, to, arc, start) = flying[i];
            float way = (time - start) / .7f;
            // A flight takes .7 seconds. The arc adds 2 * way * (1 - way), which is 0 at both ends
            // and .5 at the middle.
            shot.Object.Pose.Position = Vector3.Lerp(from, to, way) + new Vector3(0, arc ? 2 * way * (1 - way) : 0, 0);
            if (way < 1) continue;
            shot.Object.Destroy();
            flying.RemoveAt(i);
        }
        // Everything below runs once per round: at time 3.1 the number is 2, and later ticks of
        // that round return here. Work for each tick belongs above.
        if ((int)(time / round) is var now && now == last) return;
        last = now;
        Show("effect_boom", 7.5f, 10.6f, 1);
        Show("effect_heal", 2.7f, 6, .9f);
    }

    /// <summary>
    /// Flips the lines so that z = 0 reads the last one: cell (0, 1) finds R and becomes rock.
    /// Signs without a case, such as N and the dot, become grass.
    /// </summary>
    public static Terrain Ground() => new(map[0].Length, map.Length, (x, z) => map[map.Length - 1 - z][x] switch
    {
        '#' => Cover.Path,
        '~' => Cover.Water,
        '=' => Cover.Bridge,
        'T' => Cover.Tree,
        'R' => Cover.Rock,
        'M' => Cover.Mushroom,
        _ => Cover.Grass,
    });

    /// <summary>The whole field in a high window, with room for the interface above and below.</summary>
    static Camera View(int width, int depth)
    {
        var camera = new Camera { Size = 10.15f, Background = Palette.Meadow.Color };
        camera.Object.Pose.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, float.DegreesToRadians(52), 0);
        // For 11 by 17 cells this is (5.5, 0, 7.8). Aiming .7 short of the middle lifts the field
        // a little in the picture.
        camera.Object.Pose.LocalPosition = new(width / 2f, 0, depth / 2f - .7f);
        return camera;
    }

    static Quaternion Turn(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(degrees));

    void Show(string effect, float x, float z, float scale)
    {
        var shown = Template.Make<Effect>(effect)!;
        shown.Object.Pose.LocalScale = new(scale);
        Place(shown, new(x, .1f, z));
        // The effect is removed when its life has passed in scaled time, so a faster clock also
        // clears it sooner.
        Wait.Seconds(shown.Life, Timing.Scaled).ContinueWith(_ => shown.Object.Destroy(), TaskContinuationOptions.ExecuteSynchronously).Forget();
    }

    void Place(Component thing, Vector3 at)
    {
        thing.Object.Pose.LocalPosition = at;
        Object.Add(thing.Object);
    }

    FigureView Tower(string id, float x, float z, bool enemy = false, float shot = -1)
    {
        // Adding .5 moves from the corner of the cell to its centre: cell (5, 1) gives x 5.5 and z
        // 1.5.
        var tower = Stand(id, new(x + .5f, Heights.Tower, z + .5f), enemy, 0, shot);
        if (id != "nexus") tower.Head.Pose.LocalRotation = Turn(enemy ? 200 : 20);
        return tower;
    }

    FigureView Unit(string id, float x, float z, bool enemy, float speed, float shot = -1, float height = Heights.Walking)
    {
        var unit = Stand(id, new(x + .5f, height, z + .5f), enemy, speed, shot);
        // Own units face towards higher z and enemies towards lower z; Tick reads this rotation to
        // find the walking direction.
        unit.Object.Pose.LocalRotation = Turn(enemy ? 175 : -8);
        if (speed > 0) unit.Animator.SetTrigger("Walk");
        return unit;
    }

    FigureView Stand(string id, Vector3 at, bool enemy, float speed, float shot)
    {
        var figure = new FigureView(Figures.Get(id));
        figure.Look = figure.Look with { Side = enemy ? Palette.Enemy : Palette.Player };
        Place(figure, at);
        // The position given here becomes Home, so a walker moved later by other means is put back
        // by the next Tick.
        figures.Add((figure, shot, speed, at));
        return figure;
    }

    void Connect(params FigureView[] towers)
    {
        for (int i = 1; i < towers.Length; i++)
        {
            // The line takes the side of the tower it leads to.
            var line = Marks.EnergyLine(towers[i].Look.Side);
            line.Points.Add(towers[i - 1].Object.Pose.Position with { Y = Heights.EnergyLine });
            line.Points.Add(towers[i].Object.Pose.Position with { Y = Heights.EnergyLine });
            Object.Add(line.Object);
        }
    }
}
