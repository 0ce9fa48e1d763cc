using Engine;
using Halden.Scenarios.Overlay;
using Halden.Ui.TopBar;

namespace Halden.Ui;

/// <summary>Escape and Enter press the buttons that the uppermost window names for them; an open menu closes first.</summary>
public sealed class WindowKeys : IInitializable, IDisposable, IDefaultBindGlobal
{
    /// <summary>In seconds.</summary>
    const double quickTime = .35;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly Keyboard keyboard = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly PlatformWindows platformWindows = null!;
    [ZInject] readonly Pointers pointers = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;

    /// <summary>What the first of some quick presses of Enter was for, and the last one.</summary>
    (Button? Button, int Renewals) first, last;
    /// <summary>When Enter was pressed last, and when it was first for what it was for then.</summary>
    double lastEnter = double.MinValue, firstHere;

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
        if (button is { IsEnabled: true } && (command == EditCommand.Escape || IsMeant(button))) button.Click();
    }

    /// <summary>
    /// Quick presses of Enter are like quick clicks: they answer only what the player saw before the first. Escape may leave
    /// one window after the other.
    /// </summary>
    bool IsMeant(Button button)
    {
        var asked = (button, button.Renewals);
        bool isQuick = clock.Unscaled - lastEnter <= quickTime;
        lastEnter = clock.Real;
        if (!isQuick || asked != last) firstHere = lastEnter;
        last = asked;
        if (!isQuick || clock.Unscaled - firstHere >= Pointers.InsistTime) first = asked;
        return first == asked;
    }
}
