/*
 * Bundles what differs between resuming the main connection and resuming the combat one: the log
 * texts and the statistics events. Reconnect code that is handed one of the two ready reports can
 * name its server and its outcome without asking which connection it serves.
 */
using Halden.Statistics;
using static Halden.Statistics.StatEventTypeEnum;

namespace Halden.Net;

/// <summary>What the log and the statistics are told about resuming one of the two connections.</summary>
sealed record ReconnectReport(
    string Server, string AlreadyRunning, string Complete, string GaveUp,
    StatEventTypeEnum StartEvent, StatEventTypeEnum SuccessEvent, StatEventTypeEnum FailureEvent, StatEventTypeEnum FatalEvent)
{
    /// <summary>
    /// Arguments go by position, and the four texts share one type as the four events do, so a
    /// swapped pair still compiles.
    /// </summary>
    public static readonly ReconnectReport Main = new(
        "main", "Start ReconnectLogic failed: already reconnect started",
        "Reconnection Main complete", "Reconnect to main server fatal failed. Show oops error",
        reconnect_main_started, reconnect_main_success, reconnect_main_fail, reconnect_main_fail_fatal);

    public static readonly ReconnectReport Combat = new(
        "combat", "Start ReconnectCombatLogic failed: already reconnect started",
        "Reconnection combat complete", "Reconnection to combat facade fatal failed. Show oops error",
        reconnect_combat_started, reconnect_combat_success, reconnect_combat_fail, reconnect_combat_fail_fatal);
}
