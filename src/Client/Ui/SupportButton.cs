using Engine;
using Halden.App;
using Halden.Services.Localization;

namespace Halden.Ui;

/// <summary>Makes the button that it stands on write a letter to the game's support.</summary>
public sealed class SupportButton : Component
{
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly SystemEvents system = null!;

    protected override void Created() => Object.Get<Button>()!.Clicked += Write;

    void Write() => system.Open($"mailto:{settings.mailAddress}?subject={Text(settings.messageSubject)}&body={Text(settings.messageBodyKey)}");

    string Text(string key) => Uri.EscapeDataString(localizationService.LocalizedOrKey(key));
}
