using Engine;
using Quillfen.Stratum.Logging;

namespace Halden.Statistics;

/// <summary>What the game reports about itself: the steps of its start, failures that the player saw.</summary>
public sealed class StatisticController : IDefaultBindGlobal
{
    public void SendApplicationWatch(StatEventTypeEnum eventType, string? message = null) => EngineConsole.Log($"Event send: {eventType}");

    public void SendClientError(string message, string type, string area) => SendApplicationWatch(StatEventTypeEnum.client_errors, message);

    public void RegisterRestart() { }
}
