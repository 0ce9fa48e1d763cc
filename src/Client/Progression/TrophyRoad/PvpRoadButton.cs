using Engine;
using Halden.Ui.Widgets;

namespace Halden.Progression.TrophyRoad;

/// <summary>Beside a button: a click opens the trophy road.</summary>
public sealed class PvpRoadButton : ButtonAction
{
    [ZInject] readonly PvpRoadPresenter pvpRoadPresenter = null!;

    protected override void Click() => pvpRoadPresenter.LoadAndShowWindow(Object.Life).Forget();
}
