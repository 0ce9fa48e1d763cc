/*
 * The reading side of a progress: its current value and an event for changes.
 */
namespace Quillfen.Stratum.MarloTasks.Progress;

public interface IProgressSource<T>
{
    event Action<T> OnProgressChanged;
    T Progress { get; }
}
