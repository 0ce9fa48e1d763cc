using Engine;
using Halden.Ui;

namespace Halden.Guilds.GuildMatchPopup;

/// <summary>Lets the player choose the map and the length of a guild match.</summary>
public sealed class GuildMatchPopupPresenter : BasePresenter<GuildMatchPopupView>, IDefaultBindGlobal
{
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.guildMatchPopup;
}
