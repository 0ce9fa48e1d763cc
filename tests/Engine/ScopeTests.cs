/*
 * Checks how scopes make, connect, initialise and end their objects. A HeadlessGame supplies the
 * outer scope, and a Scope built on top of it plays the battle. The small nested classes are the
 * objects under test: they report what happens to them through a flag or through a shared list of
 * strings, so the asserted list is also the asserted order. Failures are provoked in a
 * constructor, in Initialize and in Dispose, since each of them has to end differently.
 */
using Autofac;
using Engine;

namespace Tests;

public class ScopeTests
{
    sealed class First : IInitializable
    {
        [ZInject] public readonly Second Second = null!;
        /// <summary>
        /// Second.First is filled from outside the constructor. Seen turns true only if both
        /// objects had their fields before this ran.
        /// </summary>
        public void Initialize() => Second.Seen = Second.First != null;
    }

    sealed class Second
    {
        [ZInject] public readonly First First = null!;
        public bool Seen;
    }

    sealed class BattleOnly
    {
        [ZInject] public readonly Second Second = null!;
    }

    sealed class BattleView : Component
    {
        [ZInject] public readonly BattleOnly Battle = null!;
    }

    [Fact]
    public void Singletons_refer_to_each_other_and_a_battle_has_its_own()
    {
        using var game = new HeadlessGame(install: builder => { builder.Single<First>(); builder.Single<Second>(); });
        var second = game.App.Scope.Get<Second>();
        Assert.True(second.Seen);
        Assert.Same(second, second.First.Second);
        // The battle registers a First of its own but no Second, so Second must come from the
        // game's scope while First must differ from the game's.
        using var battle = new Scope(game.App.Scope, builder => { builder.Single<BattleOnly>(); builder.Single<First>(); });
        Assert.Same(second, battle.Get<BattleOnly>().Second);
        Assert.NotSame(second.First, battle.Get<First>());
        Assert.Null(game.App.Scope.TryGet<BattleOnly>());

        // The view's field is filled from the scope of the object it is put under. The game's
        // scope does not know BattleOnly, so only the battle can supply it.
        var window = new SceneObject("window") { Scope = battle };
        game.Root.Add(window);
        var view = new BattleView();
        window.Add(view.Object);
        Assert.Same(battle.Get<BattleOnly>(), view.Battle);
    }

    class Logged : IInitializable
    {
        [ZInject] readonly List<string> log = null!;
        public virtual void Initialize() => log.Add(GetType().Name);
    }

    sealed class Handler : Logged;
    sealed class OnRequest : Logged;

    sealed class Broken : IInitializable
    {
        public void Initialize() => throw new IOException("broken");
    }

    sealed class Restless(List<string> log) : IDisposable, IInitializable
    {
        public void Initialize() { }
        public void Dispose()
        {
            log.Add("disposed");
            throw new IOException("broken");
        }
    }

    /// <summary>
    /// Taking Restless in the constructor forces it to be made first. The container disposes in
    /// reverse order, so this one may still use it in Dispose.
    /// </summary>
    sealed class Peaceful(Restless older, List<string> log) : IDisposable
    {
        public void Dispose() => log.Add($"before {older.GetType().Name}");
    }

    [Fact]
    public void A_battle_ends_whole_although_something_in_it_fails()
    {
        using var game = new HeadlessGame(install: _ => { });
        var log = new List<string>();
        game.App.Loop.Failed = error => log.Add(error.Message);
        var battle = new Scope(game.App.Scope, builder =>
        {
            builder.RegisterInstance(log);
            builder.Single<Restless>();
            builder.Single<Peaceful>();
        });
        // The container disposes what it has made, so this request brings both objects to life
        // first.
        battle.Get<Peaceful>();
        battle.Dispose();
        Assert.Equal(["before Restless", "disposed", "broken"], log);
    }

    sealed class Unmade : IInitializable
    {
        public Unmade(Asking _) => throw new NotSupportedException("unmade");
        public void Initialize() { }
    }

    sealed class Asking : Logged
    {
        [ZInject] readonly Scope scope = null!;

        public override void Initialize()
        {
            // Asked for before this object logs itself: "OnRequest" ahead of "Asking" proves that
            // Get returns an object already initialised.
            scope.Get<OnRequest>();
            base.Initialize();
        }
    }

    [Fact]
    public void What_is_made_on_request_is_ready_at_once_and_a_failure_stops_nobody_else()
    {
        var log = new List<string>();
        var game = new HeadlessGame(install: builder =>
        {
            builder.RegisterInstance(log);
            builder.Single<Broken>();
            builder.Single<Asking>();
            builder.SingleOnRequest<OnRequest>();
            builder.Single<Handler>();
        });
        Assert.Equal(["OnRequest", "Asking", "Handler"], log);
        // Broken's exception did not stop the others and comes out here, wrapped, which is why the
        // game has no using.
        var failures = Assert.Throws<AggregateException>(game.Dispose);
        Assert.Single(failures.InnerExceptions);
    }

    [Fact]
    public void What_cannot_be_made_ends_the_start_and_nothing_is_initialised()
    {
        using var game = new HeadlessGame(install: _ => { });
        var log = new List<string>();
        using var battle = new Scope(game.App.Scope, builder =>
        {
            builder.RegisterInstance(log);
            builder.Single<Handler>();
            builder.Single<Unmade>();
            builder.Single<Asking>();
        });
        // Handler is registered before Unmade and would have logged if objects were initialised
        // one by one as they are made. GetBaseException digs the message out of the container's
        // own exceptions.
        Assert.Equal("unmade", Assert.ThrowsAny<Exception>(battle.Start).GetBaseException().Message);
        Assert.Empty(log);
    }
}
