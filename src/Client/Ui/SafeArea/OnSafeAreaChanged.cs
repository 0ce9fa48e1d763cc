/*
 * Makes enabled SafeAreaFollowers place themselves anew.
 */
namespace Halden.Ui.SafeArea;

public sealed class OnSafeAreaChanged;
