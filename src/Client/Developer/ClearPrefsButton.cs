using Engine;

namespace Halden.Developer;

/// <summary>Makes the button of its object delete all preferences and quit the game.</summary>
public sealed class ClearPrefsButton : Component
{
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly SystemEvents system = null!;
    Button button = null!;

    public void OnClick()
    {
        preferences.DeleteAll();
        preferences.Save();
        system.IsQuitRequested = true;
    }

    protected override void Created() => button = Object.Get<Button>()!;
    protected override void Enabled() => button.Clicked += OnClick;
    protected override void Disabled() => button.Clicked -= OnClick;
}
