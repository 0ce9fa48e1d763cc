using Engine;

namespace Halden.Services.Localization;

/// <summary>Shows the text of a key on the label of its object, until somebody writes something else there.</summary>
public class LocalizedLabel(string key) : Component
{
    [ZInject] readonly LocalizationService localization = null!;
    readonly string key = key;
    string shown = key;

    protected override void Enabled()
    {
        if (!localization.TryLocalize(key, out _)) return;
        localization.Changed += Show;
        Show();
    }

    protected override void Disabled() => localization.Changed -= Show;

    protected override Component MakeAnother() => new LocalizedLabel(key) { shown = shown };

    void Show()
    {
        var label = Object.Get<Text>()!;
        if (label.Value != shown) return;
        shown = localization.LocalizedOrKey(key);
        label.Value = shown;
    }
}
