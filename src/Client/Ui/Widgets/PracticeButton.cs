using Engine;
using Halden.App.States;
using Halden.Ui.Home;

namespace Halden.Ui.Widgets;

/// <summary>Makes the button that it stands on start a practice match, once while it is shown.</summary>
public sealed class PracticeButton : Component
{
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly HomePresenter homePresenter = null!;
    Button button = null!;

    protected override void Created()
    {
        button = Object.Get<Button>()!;
        button.Clicked += Start;
    }

    protected override void Enabled() => button.IsInteractable = true;

    void Start()
    {
        if (!homePresenter.ValidateDeck()) return;
        button.IsInteractable = false;
        globalStateController.StartPractice();
    }
}
