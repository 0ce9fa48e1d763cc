/*
 * Names the kinds of events. MarloStatService turns a member into its text, so renaming one
 * changes what is reported, while its number plays no part there. ui_flow, client_errors, fps,
 * tutorial_step_end and login_popup have methods that add fields of their own.
 */
namespace Halden.Statistics;

/// <summary>The events that the game reports. They are sent by these names.</summary>
public enum StatEventTypeEnum
{
    ui_flow = 0,
    client_errors = 1,
    fps = 2,
    game_first_connect = 3,
    game_reconnect = 4,
    kinlay_login_initiated = 5,
    kinlay_login_success = 6,
    kinlay_login_failed = 7,
    dict_sync_started = 8,
    dict_sync_success = 9,
    dict_sync_failed = 10,
    services_start = 11,
    services_failed = 12,
    services_success = 13,
    game_connection_started = 14,
    game_connection_failed = 15,
    game_connection_success = 16,
    session_start_client = 17,
    tutorial_step_end = 18,
    reconnect_main_started = 19,
    reconnect_main_success = 20,
    reconnect_main_fail = 21,
    reconnect_main_fail_fatal = 22,
    reconnect_combat_started = 23,
    reconnect_combat_success = 24,
    reconnect_combat_fail = 25,
    reconnect_combat_fail_fatal = 26,
    login_popup = 27,
}
