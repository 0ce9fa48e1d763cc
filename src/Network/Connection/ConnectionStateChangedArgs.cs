/*
 * Describes a change of state with all its steps, so that listeners hear of it once. The entries
 * stand in the order in which the states were entered; newState and errorReason are worked out
 * from them at each read.
 */
namespace Quillfen.Network.Connection;

/// <summary>One step of a change: what came, and why.</summary>
public sealed record StateChangeEntry(SystemConnectionState newState, Exception? errorReason);

/// <summary>A change of the connection, told once after all its steps.</summary>
public readonly record struct ConnectionStateChangedArgs(SystemConnectionState startState, IReadOnlyList<StateChangeEntry> changeCollection)
{
    /// <summary>
    /// Needs at least one entry; the machine raises no event for an empty list.
    /// </summary>
    public SystemConnectionState newState => changeCollection[^1].newState;

    /// <summary>
    /// An exception carried by two steps is counted once; without any error the result is null, not
    /// an empty aggregate.
    /// </summary>
    public AggregateException? errorReason =>
        changeCollection.Select(entry => entry.errorReason).OfType<Exception>().Distinct().ToArray() is { Length: > 0 } errors ? new(errors) : null;

    public override string ToString()
    {
        var chain = changeCollection.Select(entry => $"=>(STATE: {entry.newState} ERROR_REASON: {Text(entry.errorReason)})");
        return $"State Changed Args: START_STATE: {startState} NEW_STATE: {newState} "
            + $"ERROR_REASON:{Text(errorReason)} CHANGE_CHAIN: {string.Concat(chain)}";
    }

    static string Text(Exception? error) => error?.ToString() ?? "NA";
}
