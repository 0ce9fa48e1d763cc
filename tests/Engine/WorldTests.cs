/*
 * Checks the three-dimensional world: poses, cameras, layers, animators and particles. Objects
 * hang in a tree below the game's root or a scene's root, and the tests compare their places with
 * results worked out by hand. What a camera sees is found by collecting the world into a mesh
 * list, which also makes particles draw themselves. Time moves by game.Run alone, so ages and
 * counts can be foretold.
 */
using System.Numerics;
using Engine;

namespace Tests;

public class WorldTests
{
    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual} instead of {expected}");

    [Fact]
    public void An_object_moves_turns_and_grows_with_its_parent_and_may_keep_its_place_without()
    {
        using var game = new HeadlessGame();
        SceneObject tower = new("tower"), head = new("head"), muzzle = new("muzzle");
        game.App.Scenes.Replace("game").Add(tower);
        tower.Add(head);
        head.Add(muzzle);
        tower.Pose.Position = new(3, 0, 4);
        tower.Pose.LocalScale = new(2);
        muzzle.Pose.LocalPosition = new(0, 1, .5f);
        // The tower's scale doubles the local (0, 1, .5) to (0, 2, 1), which is added to (3, 0,
        // 4).
        Near(new(3, 2, 5), muzzle.Pose.Position);
        head.Pose.LookAt(new(9, 0, 4));
        Near(Vector3.UnitX, head.Pose.Forward);
        // The head now looks along x, so the muzzle's forward part of 1 goes to x instead of z.
        Near(new(4, 2, 4), muzzle.Pose.Position);

        muzzle.MoveTo(game.Root, keepPlace: true);
        Near(new(4, 2, 4), muzzle.Pose.Position);
        Near(Vector3.UnitX, muzzle.Pose.Forward);
        muzzle.MoveTo(tower);
        // Without keepPlace the local numbers stay and get a new meaning: (4, 2, 4) doubled and
        // added to (3, 0, 4).
        Near(new(11, 4, 12), muzzle.Pose.Position);
        muzzle.Pose.Position = new(3, 0, 4);
        Near(default, muzzle.Pose.LocalPosition);
        // The target is the object's own place, so there is no direction to turn to. The pose must
        // stay usable.
        muzzle.Pose.LookAt(new(3, 0, 4));
        Near(new(3, 0, 4), muzzle.Pose.Position);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_camera_finds_the_ground_under_a_pixel(bool isOrthographic)
    {
        using var game = new HeadlessGame(540, 960);
        var camera = new Camera { IsOrthographic = isOrthographic, Size = 10 };
        game.Root.Add(camera.Object);
        camera.Object.Pose.Position = new(5, 12, -6);
        camera.Object.Pose.LookAt(new(5, 0, 7));
        var middle = camera.ToPixels(new(5, 0, 7));
        Assert.Equal(270, middle.X, .1f);
        Assert.Equal(480, middle.Y, .1f);
        var pixel = camera.ToPixels(new(7, 0, 9));
        // Pixels count upwards here: the point farther away has the larger y.
        Assert.True(pixel.X > 270 && pixel.Y > 480, "x runs to the right, z away from the viewer");
        Near(new(7, 0, 9), camera.ToGround(pixel));
    }

    [Fact]
    public void A_camera_sees_what_lives_on_its_layers()
    {
        using var game = new HeadlessGame();
        var mesh = new Shape().Box(1, 1, 1, 0xFFFFFF).Mesh();
        SceneObject shown = new("tower"), preview = new("preview");
        game.App.Scenes.Replace("game");
        game.App.Scenes.GetRoot("towers").Add(shown);
        game.App.Scenes.GetRoot("towers").Add(preview);
        foreach (var item in new[] { shown, preview }) item.Add(new Solid(mesh));
        // Set on the parent after the solid was added, the layer must reach the child, or the
        // first count below would be 2.
        preview.SetLayer(Layers.Preview);
        var camera = game.Root.Add(new Camera());
        int Seen()
        {
            var list = new MeshList();
            game.App.World.Collect(camera, list);
            return list.Count;
        }

        Assert.Equal(1, Seen());
        camera.Sees |= Layers.Preview;
        Assert.Equal(2, Seen());
        shown.Active = false;
        Assert.Equal(1, Seen());
        game.App.Scenes.Replace("mainmenu");
        // The root "towers" was made under the scene "game" and goes with it when the scene is
        // replaced.
        Assert.False(preview.Exists());
        Assert.Equal(0, Seen());
    }

    [Fact]
    public void Triggers_have_names_and_begin_in_the_next_frame()
    {
        using var game = new HeadlessGame();
        var animator = game.Root.Add(new Animator("Attack", "Dead"));
        // Case does not matter in names: this sets "Attack", and "DEAD" below takes back "Dead".
        // The unknown "dance" is ignored without an exception.
        animator.SetTrigger("attack");
        animator.SetTrigger("dance");
        animator.SetTrigger("Dead");
        animator.ResetTrigger("DEAD");
        game.Run(.5);
        // A little under the half second that has run, because the trigger begins with a frame and
        // not at the call.
        Assert.InRange(animator.Since("Attack"), .4f, .5f);
        Assert.Equal(float.PositiveInfinity, animator.Since("Dead"));
        animator.Speed = 0;
        float time = animator.Time;
        game.Run(.5);
        Assert.Equal(time, animator.Time);
    }

    sealed class Smoke() : Particles(life: 1, interval: .25f)
    {
        public int Alive;

        protected override void Draw(Joint root, float age, int number)
        {
            Assert.InRange(age, 0, Life);
            Alive++;
        }
    }

    [Fact]
    public void Particles_live_out_their_time_when_they_are_stopped()
    {
        using var game = new HeadlessGame();
        var smoke = game.Root.Add(new Smoke());
        var camera = game.Root.Add(new Camera());
        int Alive()
        {
            smoke.Alive = 0;
            game.App.World.Collect(camera, new());
            return smoke.Alive;
        }

        game.Run(2.1);
        // One is born every .25 seconds and lives for 1. At 2.1 those of 1.25, 1.5, 1.75 and 2 are
        // alive.
        Assert.Equal(4, Alive());
        smoke.Stop();
        game.Run(.5);
        // At 2.6 those of 1.75 and 2 are left, and no new ones have come.
        Assert.Equal(2, Alive());
        game.Run(1);
        Assert.Equal(0, Alive());
        smoke.Play();
        // Play gives birth at once, without waiting for a frame.
        Assert.Equal(1, Alive());
    }
}
