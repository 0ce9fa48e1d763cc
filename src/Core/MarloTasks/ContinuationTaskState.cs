/*
 * Tells which task a continuation waits for, or that it ended.
 */
namespace Quillfen.Stratum.MarloTasks;

enum ContinuationTaskState
{
    /// <summary>
    /// Must stay first: a new continuation starts with the zero value.
    /// </summary>
    WaitFirstComplete,
    WaitSecondComplete,
    Completed,
}
