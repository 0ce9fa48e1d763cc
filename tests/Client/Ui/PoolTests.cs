using Engine;
using Halden.App;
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

    sealed class Pool(Scope container, SceneObject parent) : BaseBlueprintPool<Component>(container)
    {
        protected override SceneObject Parent => parent;
    }

    sealed class Rows(Scope container) : AssetryBlueprintPool<First>(container)
    {
        protected override string Key => "pool_a";
    }

    [Fact]
    public void What_was_put_back_is_handed_out_again()
    {
        using var game = new HeadlessGame();
        var pool = new Pool(game.App.Scope, game.Root);
        Component a = pool.Spawn("pool_a"), b = pool.Spawn("pool_b");
        pool.Despawn(a);
        Assert.Throws<ArgumentException>(() => pool.Despawn(a));
        Assert.IsType<Second>(pool.Spawn("pool_b"));
        Assert.Same(a, pool.Spawn("pool_a"));
        Assert.True(a.Object.IsLive);
        pool.Despawn(b);
        pool.Clear();
        Assert.False(b.Exists());

        var rows = new Rows(game.App.Scope);
        var list = new SceneObject("list");
        game.Root.Add(list);
        First gone = rows.Spawn(list), kept = rows.Spawn(game.Root);
        rows.Despawn(kept);
        rows.Despawn(gone);
        list.Destroy();
        Assert.Same(kept, rows.Spawn(game.Root));
    }

    [Fact]
    public void Marks_of_what_is_new_outlive_the_game()
    {
        var folder = Directory.CreateTempSubdirectory("player");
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
            Assert.Null(told);
            marks.DeleteNotification("price 2", "price 3");
            Assert.Equal(["price 2", "price 3"], told!);
            Assert.True(marks.GetNotification("price 1") && !marks.GetNotification("price 2"));
        }
        folder.Delete(recursive: true);
    }
}
