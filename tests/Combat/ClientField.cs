using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Tests.Server.Combat;

namespace Tests.Combat;

/// <summary>The client's battlefield in a running match without a server: the test puts towers and units on it.</summary>
sealed class ClientField : IDisposable
{
    readonly HeadlessGame game = new();

    public ClientField(string map = "playroom") => Scope = PreparedField.Enter(game.App, Arena.Cards.Map(map));

    public Scope Scope { get; }

    public T Get<T>() where T : class => Scope.Get<T>();
    public void Run(double seconds) => game.Run(seconds);
    public void Fail(Action failing) => game.Fail(failing);
    public void Dispose() => game.Dispose();
}
