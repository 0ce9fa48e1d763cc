/*
 * Names the states of a task: Pending until it ends, then Rejected after a failure or a
 * cancellation, or Resolved after success.
 */
namespace Quillfen.Stratum.MarloTasks;

public enum MarloTaskStatus
{
    Pending,
    Rejected,
    Resolved,
}
