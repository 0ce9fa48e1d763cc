using Engine;

namespace Halden.Progression.TrophyRoad;

/// <summary>Beside a button: a click opens the trophy road.</summary>
public sealed class PvpRoadButton : Component
{
    [ZInject] readonly PvpRoadPresenter pvpRoadPresenter = null!;

    protected override void Enabled() => Object.Get<Button>()!.Clicked += Click;
    protected override void Disabled() => Object.Get<Button>()!.Clicked -= Click;

    void Click() => pvpRoadPresenter.LoadAndShowWindow(Object.Life).Forget();
}
