using Quillfen.Stratum.MarloTasks;
using Quillfen.Stratum.Utils;

namespace Halden.RemoteLog;

/// <summary>For those who don't care whether a log arrives: a failure is a result without an id.</summary>
public sealed class SkeinManagerSilentDecorator(ISkeinManager skein) : ISkeinManager
{
    readonly ISkeinManager skein = skein.CheckArgumentForNull(nameof(skein));

    public MarloTask<SendSkeinResult> Send(LogEntry entry) => Silence(() => skein.Send(entry));
    public MarloTask<SendSkeinResult> Send(byte[] logBody, string? type, string? uid) => Silence(() => skein.Send(logBody, type, uid));

    static async MarloTask<SendSkeinResult> Silence(Func<MarloTask<SendSkeinResult>> send)
    {
        try
        {
            return await send();
        }
        catch (Exception)
        {
            return default;
        }
    }
}
