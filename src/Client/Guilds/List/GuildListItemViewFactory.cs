/*
 * Creates rows from the blueprint named in the settings; GuildList asks only for those it lacks.
 */
using Engine;
using Halden.App;
using Halden.Ui.Pools;

namespace Halden.Guilds.List;

public sealed class GuildListItemViewFactory(Scope container, GameSettings settings)
    : BaseFactory<GuildListItemView>(container), IDefaultBindGlobal
{
    protected override string BlueprintRef => settings.guildListItemViewRef;
}
