using Engine;
using Halden.Scenarios.Overlay;
using Halden.Ui.TopBar;

namespace Halden.Ui;

/// <summary>Escape and Enter press the buttons that the uppermost window names for them; an open menu closes first.</summary>
public sealed class WindowKeys : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly Keyboard keyboard = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly PlatformWindows platformWindows = null!;
    [ZInject] readonly Pointers pointers = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;

    readonly QuickPresses quickEnters = new();

    public void Initialize() => keyboard.Pressed += OnPressed;
    public void Dispose() => keyboard.Pressed -= OnPressed;

    void OnPressed(EditCommand command)
    {
        // What the busy sign or a lesson keeps from the pointer, the keys must not reach either. The console lies above both.
        var top = guiController.GetCurrentPresenter(false);
        bool isAbove = platformWindows.Top != null || top?.Layer == UILayerEnum.Debug;
        if (!pointers.IsEnabled || (guiController.IsBusy && !isAbove)) return;
        bool isInLesson = tutorialPresenter.CatchesTaps && !isAbove;
        var view = platformWindows.Top ?? top?.GetView()?.Object.Get<BaseView>();
        var button = command switch
        {
            EditCommand.Enter when isInLesson => tutorialPresenter.EnterButton,
            _ when isInLesson => null,
            EditCommand.Escape when isAbove => view!.EscapeButton,
            EditCommand.Escape => guiController.TopBarPanel?.Get<TopBarView>()?.EscapeButton ?? view?.EscapeButton,
            EditCommand.Enter => view?.EnterButton,
            _ => null,
        };
        // Quick presses of Escape may leave one window after the other.
        if (button is { IsEnabled: true } && (command == EditCommand.Escape || quickEnters.IsMeant(button))) button.Click();
    }
}
