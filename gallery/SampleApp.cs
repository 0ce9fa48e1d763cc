/*
 * Builds a game whose sockets and HTTP calls both end at the given server, which runs on the given
 * time and gets its own "player" path in the folder.
 */
using Autofac;
using Engine;
using Halden.App;
using Halden.SignIn.Payments;
using Quillfen.Network.Http;
using Quillfen.Network.Sockets;
using Server.Host;
using Server.Links;

namespace Gallery;

static class SampleApp
{
    /// <summary>A game whose calls and connections all go to a server in the same process.</summary>
    public static App Create(TimeProvider time, LocalServer server, DirectoryInfo folder) =>
        new(new Loop(time), new Clipboard(), new(Path.Combine(folder.FullName, "player")), builder =>
        {
            // Autofac resolves a service to its last registration, so the installer must run first
            // for the three below to win over any of its own.
            ProjectInstaller.Install(builder);
            builder.RegisterInstance<IPlatformPaymentProvider>(new SamplePrices());
            builder.RegisterInstance<IWebSocketFactory>(new MemorySockets { Server = server });
            builder.RegisterInstance<IRequestResponseManager>(new ServiceLink { Server = server });
        });
}
