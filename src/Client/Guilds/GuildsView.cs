using Engine;
using Halden.Ui;

namespace Halden.Guilds;

[Template("guilds")]
public sealed class GuildsView() : ComingView("guild", "tab_guilds");
