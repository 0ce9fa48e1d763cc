/*
 * Signals that the failure window is filled and the server disconnected.
 */
namespace Halden.Ui.Oops;

public sealed class OnOopsShown;
