using Engine;
using Halden.Ui;

namespace Halden.Progression.Rating;

/// <summary>The best players of a league.</summary>
public sealed class RatingPopupPresenter : BasePresenter<BaseView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Windows;
    public override UIFlags Flags => UIFlags.Animation;
    protected override string Key => settings.ratingPopup;
}
