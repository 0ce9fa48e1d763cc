/*
 * Holds the wording and statistics events for each kind of connecting, so that
 * ConnectionController can run one retry loop for all of them. The loop reports the start once,
 * then a success or failure for each try, and GaveUp when the tries are used up.
 */
using Halden.Statistics;
using static Halden.Statistics.StatEventTypeEnum;

namespace Halden.Net;

/// <summary>What the log, the statistics and the fatal window are told about one kind of connecting.</summary>
sealed record ConnectReport(
    string Name, string Started, string Succeeded, Func<string, string> Failed, string Threw, string GaveUp)
{
    /// <summary>
    /// Failed is a function because the error text is known only after an attempt.
    /// </summary>
    public static readonly ConnectReport SignIn = new(
        "ConnectToKinlay", "Connect to kinlay started", "Connect to kinlay success",
        error => $"Connect to kinlay failed with error {error}",
        "Connect to kinlay failed with exception", "Connect to kinlay failed fatal")
    {
        StartEvent = kinlay_login_initiated,
        SuccessEvent = kinlay_login_success,
        FailureEvent = kinlay_login_failed,
    };

    public static readonly ConnectReport Main = ToServer("ConnectToMainServer", "main") with
    {
        StartEvent = game_connection_started,
        SuccessEvent = game_connection_success,
        FailureEvent = game_connection_failed,
    };

    /// <summary>
    /// Sets no events, so they stay null and the controller counts nothing for a match's
    /// connection.
    /// </summary>
    public static readonly ConnectReport Combat = ToServer("ConnectToCombatServer", "combat");

    public StatEventTypeEnum? StartEvent { get; init; }
    public StatEventTypeEnum? SuccessEvent { get; init; }
    public StatEventTypeEnum? FailureEvent { get; init; }

    /// <summary>
    /// Shares the wording between servers; callers add events using "with", which copies the
    /// record.
    /// </summary>
    static ConnectReport ToServer(string name, string server) => new(
        name, $"Connect to {server} server started", $"Connected to {server} server success",
        error => $"Connected to {server} server failed. Error [{error}]",
        $"Exception with connected to {server} server failed", $"Connected to {server} server fatal failed. Show oops error");
}
