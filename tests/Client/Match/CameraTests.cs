/*
 * Checks how the camera of a survival match is moved by the pointer and held by the edges of the
 * map. Enter builds a headless game with a map of 40 by 40 and only the parts of the scene that
 * the camera needs. The tests then press, move and release the pointer, run the game so that the
 * camera follows, and compare its position or the ground under a pixel. Enter hands the game over
 * to its caller, who has to dispose it.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Match.Input;
using Quillfen.Stratum.Events;

namespace Tests;

public class CameraTests
{
    /// <summary>The camera of a survival match alone, over a map that is larger than the window.</summary>
    static (HeadlessGame Game, CombatCamera Camera) Enter(int width, int height)
    {
        // Turf and Entities need one number for each cell, here 40 * 40 = 1600.
        const int size = 40;
        var game = new HeadlessGame(width, height);
        PreparedField.Enter(game.App, new() { MapId = "large", Size = new(size, size, 0), Turf = new int[size * size], Entities = new int[size * size] });
        var match = game.App.Scope.Get<GameService>();
        match.SetGameMode(GameModeEnum.PvE);

        TheGame.gameContainer = null;
        var camera = new CombatCamera();
        game.App.Scenes.Replace("sheet", new(game.App.Scope, builder => builder.Single<EntityService>())).Add(new CameraPan(camera)).With(camera);
        // Triggered last, when the camera is in the scene and the match has its mode, so that the
        // camera can hear it.
        game.App.Scope.Get<EventDispatcher>().Trigger(new OnGameInit(match.CurrentGame!.Level!, match.PlayerId, match.CurrentGame.PlayerIds));
        return (game, camera);
    }

    static Vector2 Ground(CombatCamera camera, Vector2 pixel) => Helper.GetWorldFromScreen2D(camera.Object.Get<Camera>()!, pixel);

    [Fact]
    public void The_map_follows_the_pointer_glides_on_and_stops_at_its_edges()
    {
        var (game, camera) = Enter(1080, 1920);
        using var _ = game;
        var pointers = game.App.Pointers;
        Vector2 from = new(300, 900), to = new(700, 1300);
        // The ground under the pointer at the press has to be under it still after eight steps of
        // 50 pixels each way.
        var grasped = Ground(camera, from);
        pointers.Down(Pointer.Mouse, from);
        for (int step = 1; step <= 8; step++)
        {
            pointers.Move(Pointer.Mouse, Vector2.Lerp(from, to, step / 8f));
            game.Run();
        }
        Assert.Equal(0, Vector2.Distance(grasped, Ground(camera, to)), .01);

        pointers.Up(Pointer.Mouse, to);
        var released = camera.Position;
        game.Run(.6);
        var rested = camera.Position;
        Assert.True(rested.X < released.X && rested.Y < released.Y);
        game.Run(.5);
        Assert.Equal(rested, camera.Position);

        // Five pulls are more than the way to the edge needs, so the last ones push against it.
        for (int pull = 0; pull < 5; pull++) Pull();
        Assert.Equal(1 + camera.Extent.X, camera.Position.X, .001);

        var edge = camera.Position;
        game.App.Scope.Get<EventDispatcher>().Trigger(new OnLockCameraMove(true)); // A card is being dragged.
        (from, to) = (to, from);
        // The ends were swapped, so this pull leads away from the edge. In the old direction the
        // edge alone would hold the camera, and the lock would not be tested.
        Pull();
        Assert.Equal(edge, camera.Position);

        // Reads from and to anew at each call, so swapping them turns the pull round. The run
        // after the release lets the glide end.
        void Pull()
        {
            pointers.Down(Pointer.Mouse, from);
            pointers.Move(Pointer.Mouse, to);
            game.Run();
            pointers.Up(Pointer.Mouse, to);
            game.Run(1);
        }
    }

    [Fact]
    public void The_lowest_row_comes_clear_of_the_hand_and_a_resize_keeps_the_place()
    {
        const float hand = 364;
        var (game, camera) = Enter(1080, 1920);
        using var _ = game;
        game.App.Pointers.Down(Pointer.Mouse, new(540, 600));
        // Far more than the map allows, so the camera stops at its limit, with the map's lower
        // edge 364 pixels up.
        game.App.Pointers.Move(Pointer.Mouse, new(540, 6000));
        game.Run();
        Assert.Equal(0, Ground(camera, new(540, hand)).Y, .01);

        var pulled = camera.Position;
        game.App.Pointers.Up(Pointer.Mouse, new(540, 6000));
        game.App.Screen.Resize(1200, 1920);
        game.Run();
        Assert.Equal(pulled, camera.Position);
    }

    [Fact]
    public void An_unsteady_click_in_a_wide_window_does_not_lose_the_place()
    {
        var (game, camera) = Enter(1080, 1920);
        using var _ = game;
        camera.Position = new(10, 15);
        // At this width the whole map fits in and is shown in its middle. The two pixels of the
        // click must not make that middle the camera's own place, or 10, 15 would be lost when the
        // window is narrow again.
        game.App.Screen.Resize(6000, 1920);
        game.Run();
        game.App.Pointers.Down(Pointer.Mouse, new(2000, 900));
        game.App.Pointers.Move(Pointer.Mouse, new(2002, 900));
        game.Run();
        game.App.Pointers.Up(Pointer.Mouse, new(2002, 900));
        game.App.Screen.Resize(1080, 1920);
        game.Run();
        Assert.Equal(0, Vector2.Distance(new(10, 15), camera.Position), .01);
    }

    [Fact]
    public void A_map_that_is_narrower_than_the_window_stays_in_its_middle()
    {
        var (game, camera) = Enter(3600, 900);
        using var _ = game;
        game.App.Pointers.Down(Pointer.Mouse, new(1800, 600));
        game.App.Pointers.Move(Pointer.Mouse, new(2600, 600));
        game.Run();
        // Half of the map's 40, in spite of a drag of 800 pixels.
        Assert.Equal(20, camera.Position.X, .001);
    }
}
