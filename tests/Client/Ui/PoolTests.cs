/*
 * Covers making interface objects from templates, reusing them through pools, and keeping the
 * marks of new things on disk. The small nested classes supply templates and keys, so that right
 * and wrong pairs of template and component can be asked for. The pool tests depend on the order
 * of Spawn and Despawn, since it decides which instance comes back. The last test runs two games
 * in turn on one player folder.
 */
using Engine;
using Halden.App;
using Halden.Ui;
using Halden.Ui.ConfirmPopup;
using Halden.Ui.Notifications;
using Halden.Ui.Pools;
using Quillfen.Stratum.Events;

namespace Tests;

public class PoolTests
{
    [Template("pool_a")]
    sealed class First : Component;

    [Template("pool_b")]
    sealed class Second : Component;

    /// <summary>
    /// Here the key is named at Spawn and the parent is fixed. Rows does the reverse: one key, and
    /// a parent named at Spawn.
    /// </summary>
    sealed class Pool(Scope container, SceneObject parent) : BaseBlueprintPool<Component>(container)
    {
        protected override SceneObject Parent => parent;
    }

    sealed class Rows(Scope container) : AssetryBlueprintPool<First>(container)
    {
        protected override string Key => "pool_a";
    }

    sealed class Factory(Scope container, string key) : BaseFactory<First>(container)
    {
        protected override string BlueprintRef => key;
    }

    /// <summary>
    /// The template pool_a carries First and no ConfirmPopupView, so loading this window has to
    /// fail.
    /// </summary>
    sealed class Presenter : BasePresenter<ConfirmPopupView>
    {
        public override UILayerEnum Layer => UILayerEnum.Popups;
        protected override string Key => "pool_a";
    }

    [Fact]
    public async Task A_template_of_another_kind_is_reported_and_gives_nothing()
    {
        using var game = new HeadlessGame();
        // Both messages are announced before the calls that log them.
        game.ExpectErrors("Blueprint 'pool_b' hasn't First component", "Failed to load window 'pool_a'");
        var list = new SceneObject("list");
        Assert.Null(await new Factory(game.App.Scope, "pool_b").Create(list, default));
        var made = await new Factory(game.App.Scope, "pool_a").Create(list, default);
        // A single child also proves that the failed attempt with pool_b left nothing behind in
        // the list.
        Assert.Same(made!.Object, Assert.Single(list.Children));

        var presenter = new Presenter();
        game.App.Scope.Fill(presenter);
        await presenter.LoadAndShowWindow(default);
        // The failed load ends without an exception, and the controller must not stay busy, as if
        // a window were still on its way.
        Assert.False(presenter.IsShown || game.Get<GuiController>().IsBusy);
    }

    [Fact]
    public void What_was_put_back_is_handed_out_again()
    {
        using var game = new HeadlessGame();
        var pool = new Pool(game.App.Scope, game.Root);
        Component a = pool.Spawn("pool_a"), b = pool.Spawn("pool_b");
        pool.Despawn(a);
        // Putting the same object back twice is refused, or it could later be handed out to two
        // owners.
        Assert.Throws<ArgumentException>(() => pool.Despawn(a));
        // One pool serves several keys: with a First waiting, a request for pool_b must still give
        // a Second.
        Assert.IsType<Second>(pool.Spawn("pool_b"));
        Assert.Same(a, pool.Spawn("pool_a"));
        Assert.True(a.Object.IsLive);
        pool.Despawn(b);
        pool.Clear();
        // Clear destroys what is waiting in the pool, here b, which was put back just before.
        Assert.False(b.Exists());

        var rows = new Rows(game.App.Scope);
        var list = new SceneObject("list");
        game.Root.Add(list);
        First gone = rows.Spawn(list), kept = rows.Spawn(game.Root);
        rows.Despawn(kept);
        rows.Despawn(gone);
        // The list goes down after gone was put back, and gone was spawned under it. The pool must
        // pass over it and hand out kept, which lived under the root.
        list.Destroy();
        Assert.Same(kept, rows.Spawn(game.Root));
    }

    [Fact]
    public void Marks_of_what_is_new_outlive_the_game()
    {
        var folder = Directory.CreateTempSubdirectory("player");
        // The block ends the first game before the second one opens the same folder, so the marks
        // can reach it just by way of the disk.
        using (var game = new HeadlessGame(player: new(folder.FullName)))
        {
            TheGame.GetClass<GuiNotificationController>().CreateNotification("price 1");
            TheGame.GetClass<GuiNotificationController>().CreateNotification("price 2");
        }
        using (var game = new HeadlessGame(player: new(folder.FullName)))
        {
            var marks = TheGame.GetClass<GuiNotificationController>();
            string[]? told = null;
            TheGame.GetClass<EventDispatcher>().Subscribe<OnGuiNotificationChanged>(change => told = change.NotificationIds);
            marks.DeleteNotification("price 3");
            // Deleting a mark that does not exist changes nothing and must raise no event.
            Assert.Null(told);
            marks.DeleteNotification("price 2", "price 3");
            // Once one of the marks existed, the event names the ids that were asked for,
            // including price 3, which was not there.
            Assert.Equal(["price 2", "price 3"], told!);
            Assert.True(marks.GetNotification("price 1") && !marks.GetNotification("price 2"));
        }
        folder.Delete(recursive: true);
    }
}
