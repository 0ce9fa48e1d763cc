using Engine;
using Halden.Ui;

namespace Halden.Progression.TrophyRoad;

/// <summary>The whole trophy road.</summary>
public sealed class PvpRoadPresenter : BasePresenter<BaseView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Windows;
    public override UIFlags Flags => UIFlags.Animation;
    protected override string Key => settings.pvpRoad;
}
