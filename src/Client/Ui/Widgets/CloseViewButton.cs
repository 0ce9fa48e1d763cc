using Engine;

namespace Halden.Ui.Widgets;

/// <summary>Beside a button: a click closes the window on top.</summary>
public sealed class CloseViewButton : Component
{
    [ZInject] readonly GuiController guiController = null!;

    protected override void Enabled() => Object.Get<Button>()!.Clicked += Click;
    protected override void Disabled() => Object.Get<Button>()!.Clicked -= Click;

    void Click() => guiController.GetCurrentPresenter(false)?.CloseWindow();
}
