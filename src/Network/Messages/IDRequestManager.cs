/*
 * Sends requests over one WMessageConnection and gives each caller a task for the answer.
 * RegisterRequest stores a completion source under a new id, then sends. A response, a cancelled
 * token or CancelAllRequests takes the source out and ends its task.
 */
using Quillfen.Network.Base;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Messages;

/// <summary>Pairs the requests on a channel with their responses, by id alone.</summary>
public sealed class IDRequestManager : IRequestResponseManager<IWMessage, IWMessage>
{
    readonly Dictionary<ushort, MarloTaskCompletionSource<IWMessage>> requests = [];
    readonly WMessageConnection connection;
    readonly MessageIdSource ids;

    public IDRequestManager(WMessageConnection connection, MessageIdSource ids)
    {
        this.connection = connection;
        this.ids = ids;
        connection.OnResponse += (id, response) => Take(id)?.SetValue(response);
    }

    public MarloTask<IWMessage> RegisterRequest(IWMessage request, CancellationToken token = default)
    {
        if (token.IsCancellationRequested) return MarloTasksUtilities.GetCanceledTask<IWMessage>();
        var source = new MarloTaskCompletionSource<IWMessage>();
        ushort id = ids.GetId();
        // Ids start again at 1 after 65535, so a request that is still pending can hold this one.
        if (!requests.TryAdd(id, source)) throw new IDDuplicationException("_idGenerator generates same id twice");
        connection.SendRequest(request, id);
        token.Register(() => Take(id)?.CancelTask());
        return source.ResultTask;
    }

    public void CancelAllRequests()
    {
        // Copied and cleared first, so that code run by a cancel can change the dictionary.
        var pending = requests.Values.ToArray();
        requests.Clear();
        foreach (var source in pending) source.CancelTask();
    }

    /// <summary>
    /// Removing is what claims a source: a response that comes after a cancel gets null and is
    /// ignored.
    /// </summary>
    MarloTaskCompletionSource<IWMessage>? Take(ushort id) => requests.Remove(id, out var source) ? source : null;
}
