using Engine;
using Halden.Ui;

namespace Halden.Pve.Survival;

/// <summary>The page of the survival road.</summary>
public sealed class SurvivalPresenter : SimplePresenter<SurvivalView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.survival;
}
