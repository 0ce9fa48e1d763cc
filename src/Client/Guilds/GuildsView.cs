/*
 * Hands an icon name and a title key to ComingView, which builds the whole page.
 */
using Engine;
using Halden.Ui;
using Halden.Ui.Views;

namespace Halden.Guilds;

[Template("guilds")]
public sealed class GuildsView() : ComingView("guild", "tab_guilds");
