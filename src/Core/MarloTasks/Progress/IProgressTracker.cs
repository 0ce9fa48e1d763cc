/*
 * The writing side of a progress: the working code reports its values here.
 */
namespace Quillfen.Stratum.MarloTasks.Progress;

public interface IProgressTracker<T>
{
    void ReportProgress(T value);
}
