using Engine;
using Halden.Ui;

namespace Halden.Guilds;

/// <summary>The page of the player's guild.</summary>
public sealed class GuildsPresenter : SimplePresenter<GuildsView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.guilds;
}
