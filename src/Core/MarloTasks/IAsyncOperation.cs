namespace Quillfen.Stratum.MarloTasks;

/// <summary>Something that the engine does over several frames.</summary>
public interface IAsyncOperation
{
    bool IsDone { get; }

    /// <summary>From 0 to 1.</summary>
    float Progress { get; }

    event Action Completed;
}

/// <summary>A request to a web server; sending starts it.</summary>
public interface IWebRequest : IDisposable
{
    IWebRequestOperation Send();
    void Abort();
}

public interface IWebRequestOperation : IAsyncOperation
{
    IWebRequest WebRequest { get; }
}
