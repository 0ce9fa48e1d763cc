using Quillfen.Network.Base;

namespace Quillfen.Network.Http;

/// <summary>
/// What every HTTP call goes through. Its task ends with a response whatever happened on the way
/// (status 0: none came); only a cancellation rejects it.
/// </summary>
public interface IRequestResponseManager : IRequestResponseManager<HttpRequest, HttpResponse>;
