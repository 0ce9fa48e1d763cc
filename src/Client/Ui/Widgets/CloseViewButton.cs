using Engine;

namespace Halden.Ui.Widgets;

/// <summary>Beside a button: a click closes the window on top.</summary>
public sealed class CloseViewButton : ButtonAction
{
    [ZInject] readonly GuiController guiController = null!;

    protected override void Click() => guiController.GetCurrentPresenter(false)?.CloseWindow();
}
