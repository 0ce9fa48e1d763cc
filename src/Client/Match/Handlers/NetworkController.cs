/*
 * Builds a handler for each type that Helper.GetTypes yields, so a new handler needs no entry
 * here, but it does need a constructor without parameters.
 */
using Engine;
using Halden.Common;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

/// <summary>Keeps the handlers of all combat commands for the length of a battle.</summary>
public sealed class NetworkController(Scope container) : IInitializable, IDisposable
{
    readonly List<IGameCommandHandler> handlers = [];

    public void Initialize()
    {
        foreach (var type in Helper.GetTypes<IGameCommandHandler>())
        {
            // The try is inside the loop, so one handler that fails is logged and the others still
            // start.
            try
            {
                var handler = (IGameCommandHandler)Activator.CreateInstance(type)!;
                // Must come before Constructor, which registers with the injected command server.
                container.Fill(handler);
                handler.Constructor();
                handlers.Add(handler);
            }
            catch (Exception error)
            {
                EngineConsole.LogError($"Failed to create game command handler: {type.FullName}");
                EngineConsole.LogException(error);
            }
        }
    }

    public void Dispose()
    {
        foreach (var handler in handlers) handler.Dispose();
        handlers.Clear();
    }
}
