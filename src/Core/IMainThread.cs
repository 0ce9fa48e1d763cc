namespace Quillfen.Stratum;

/// <summary>The synchronization context of the main thread: work posted to it runs in a later frame.</summary>
public interface IMainThread
{
    TimeProvider Time { get; }

    /// <summary>Frames since the start.</summary>
    int Frame { get; }
}
