using System.Reflection;
using Autofac;
using Autofac.Features.ResolveAnything;
using Quillfen.Network.Http;
using Quillfen.Stratum.Data;

namespace Server.Frame;

/// <summary>
/// The whole server without its ports, on the thread that steps it.
/// A feature is a class with marked methods: there is one of it, its constructor takes what it needs, and nothing registers it.
/// </summary>
public sealed class LocalServer : IDisposable
{
    readonly IContainer container;
    readonly CommandDesk commands;
    readonly CallDesk calls;

    /// <param name="folder">Where the server keeps what players own.</param>
    /// <param name="features">Further classes with marked methods, beside those of this project.</param>
    public LocalServer(TimeProvider time, string folder, params IEnumerable<Type> features)
    {
        var builder = new ContainerBuilder();
        builder.RegisterInstance(time);
        builder.RegisterInstance(new ServerFolder(folder));
        builder.RegisterSource(new AnyConcreteTypeNotAlreadyRegisteredSource().WithRegistrationsAs(any => any.SingleInstance()));
        container = builder.Build();

        var turns = Get<Turns>();
        commands = new(Get<DataParser>(), turns, Report);
        calls = new(turns, Report);
        foreach (var type in typeof(LocalServer).Assembly.GetTypes().Concat(features))
            foreach (var method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (method.IsDefined(typeof(AnswersAttribute))) commands.Add(container.Resolve(type), method);
                if (method.IsDefined(typeof(ServesAttribute))) calls.Add(container.Resolve(type), method);
            }
    }

    /// <summary>Receives every failure of the server's own.</summary>
    public Action<Exception> Failed { get; set; } = Console.Error.WriteLine;

    public T Get<T>() where T : notnull => container.Resolve<T>();

    public HttpResponse Answer(HttpRequest request) => calls.Answer(request);

    /// <summary>Does what is due.</summary>
    public void Step() => Get<Schedule>().Run(Report);

    public void Dispose() => container.Dispose();

    void Report(Exception error) => Failed(error);
}
