using System.Reflection;
using Autofac;
using Autofac.Features.ResolveAnything;
using Engine;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Server.Links;

namespace Server.Host;

/// <summary>
/// The whole server without its ports, on the thread that steps it.
/// A feature is a class with methods marked [Answers], [Serves], [AtLogin], [AtHome] or [AtLeave]:
/// there is one of it, its constructor takes what it needs, and nothing registers it.
/// </summary>
public sealed class LocalServer : IDisposable
{
    const BindingFlags ownMethods = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly IContainer container;

    /// <param name="time">The computer's clock, which may be wrong.</param>
    /// <param name="folder">Where the server keeps what players own.</param>
    /// <param name="random">Decides everything that chance does; with a seed it does the same each time.</param>
    /// <param name="features">Further classes with marked methods, beside those of this project.</param>
    public LocalServer(TimeProvider time, string folder, Random random, params IEnumerable<Type> features)
    {
        PlayerFolder.MakeFolder(folder);
        var builder = new ContainerBuilder();
        builder.Register(server => new ServerClock(time, server.Resolve<Database>())).AsSelf().As<TimeProvider>().SingleInstance();
        builder.RegisterInstance(new ServerFolder(folder));
        builder.RegisterInstance(random);
        builder.RegisterInstance<Action<Exception>>(error => Failed(error));
        builder.RegisterSource(new AnyConcreteTypeNotAlreadyRegisteredSource().WithRegistrationsAs(any => any.SingleInstance()));
        container = builder.Build();
        Get<ClockWatch>();
        foreach (var type in typeof(LocalServer).Assembly.GetTypes().Concat(features)) Install(type);
    }

    /// <summary>Receives every failure of the server's own.</summary>
    public Action<Exception> Failed { get; set; } = EngineConsole.LogException;

    public T Get<T>() where T : notnull => container.Resolve<T>();

    public HttpResponse Answer(HttpRequest request) => Get<HttpRouter>().Answer(request);

    /// <summary>Takes in a new socket.</summary>
    public Visitor Open(ISocket socket) => Get<Front>().Open(socket);

    /// <summary>Does what is due.</summary>
    public void Step()
    {
        Get<Ticks>().Tick();
        Get<Schedule>().Run();
    }

    public void Dispose() => container.Dispose();

    void Install(Type type)
    {
        foreach (var method in type.GetMethods(ownMethods))
        {
            if (method.IsDefined(typeof(AnswersAttribute))) Get<CommandRouter>().Add(container.Resolve(type), method);
            if (method.IsDefined(typeof(ServesAttribute))) Get<HttpRouter>().Add(container.Resolve(type), method);
            foreach (var marker in method.GetCustomAttributes<ArrivalAttribute>())
                Get<Arrivals>().Add(container.Resolve(type), method, marker);
        }
    }
}
