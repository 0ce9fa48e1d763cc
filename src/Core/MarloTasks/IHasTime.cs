namespace Quillfen.Stratum.MarloTasks;

/// <summary>A synchronization context that lives by a clock of its own.</summary>
public interface IHasTime
{
    TimeProvider Time { get; }
}
