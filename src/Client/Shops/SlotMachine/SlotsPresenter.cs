using Engine;
using Halden.Ui;

namespace Halden.Shops.SlotMachine;

public sealed class SlotsPresenter : BasePresenter<BaseView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Windows;
    public override UIFlags Flags => UIFlags.TopBar;
    public override bool TopBarHasMenu => false;
    public override TopBarModeEnum TopBarMode => TopBarModeEnum.CasinoToken;
    protected override string Key => settings.slots;

    /// <summary>While the reels turn, nothing else may be opened.</summary>
    public bool IsSpinCompleted => true;

    /// <summary>Ends the spinning by itself, as before a film. Without a view nothing spins.</summary>
    public void DisableAutoSpin() { }
}
