/*
 * Places the network warning on the popups layer under its own settings key, with flags for the
 * top bar and throbber.
 */
using Engine;
using Halden.Ui;

namespace Halden.Net.BadNetworkPopup;

/// <summary>Tells the player that the network is bad.</summary>
public sealed class BadNetworkPopupPresenter : BasePresenter<BadNetworkPopupView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.NoThrobber;
    protected override string Key => settings.badNetworkPopup;
}
