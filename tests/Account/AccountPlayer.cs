/*
 * Sets up a headless game, a local server and an account manager for tests of signing in. The
 * constructor links them in that order, and the manager takes its services from the game's
 * container, which Install fills. SignIn then drives the game until the login task is settled.
 */
using Autofac;
using Engine;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;
using Server.Host;

namespace Tests;

/// <summary>Somebody with the account library and a server, without the rest of the game.</summary>
sealed class AccountPlayer : IDisposable
{
    /// <summary>
    /// The order matters: the server needs the game, and the consent and the factory's registry are
    /// set before the manager is built on them.
    /// </summary>
    public AccountPlayer(string serverFolder, PlayerFolder folder)
    {
        Game = new(install: Install, player: folder);
        Server = new(Game, serverFolder, new Random(1));
        Game.Link.Server = Server;
        Gdpr.IsGdprAccepted = true;
        Game.App.Scope.Get<Factory>().Registry.Remove(nameof(PaymentProviderType.GoogleIABv2)); // This player has no store.
        Manager = new(new(1, false, "game")
        {
            Http = Link,
            Domains = Game.App.Scope.Get<MarloCheckDomainAvailability>(),
            Factory = Game.App.Scope.Get<Factory>(),
            Gdpr = Gdpr,
            LockDevParameter = true,
        });
    }

    public HeadlessGame Game { get; }
    public LocalServer Server { get; }
    public ServiceLink Link => Game.Link;
    public MarloManager Manager { get; }
    public MarloGdprHelper Gdpr => Game.App.Scope.Get<MarloGdprHelper>();

    /// <summary>
    /// Another manager can be passed in to sign in on the same game.
    /// </summary>
    public MarloAuthorizeResult SignIn(IMarloManager? other = null)
    {
        var guest = new GuestProviderInitAndLoginParams("GuestUser") { DoNotEarlyInitPaymentProviders = true };
        var task = (other ?? Manager).AuthorizeWithLogin(guest, default);
        // The limit of 100 runs ends the wait for a sign-in that never settles.
        for (int frames = 0; task.Status == MarloTaskStatus.Pending && frames < 100; frames++) Game.Run();
        return task.Result;
    }

    /// <summary>
    /// Goes backwards through the construction, so that the manager and the server end before the
    /// game they were given.
    /// </summary>
    public void Dispose()
    {
        Manager.Destroy();
        Server.Dispose();
        Game.Dispose();
    }

    static void Install(ContainerBuilder builder)
    {
        builder.Single<MarloCheckDomainAvailability>();
        builder.Single<SystemInfoDevice>();
        builder.Single<DeviceHelper>();
        builder.RegisterInstance<IMockPaymentDialog>(MockPaymentDialog.Success);
        builder.Single<Factory>();
        builder.Single<GdprEnabledCheckHelper>();
        builder.Single<MarloGdprStorage>();
        builder.Single<MarloGdprHelper>();
    }
}
