using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Base;

/// <summary>Sends requests; each has a task that ends with its response.</summary>
public interface IRequestResponseManager<TRequest, TResponse>
{
    MarloTask<TResponse> RegisterRequest(TRequest request, CancellationToken token = default);
    void CancelAllRequests();
}
