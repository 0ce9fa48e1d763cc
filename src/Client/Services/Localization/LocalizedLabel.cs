using Engine;

namespace Halden.Services.Localization;

/// <summary>Gives the text on its object the words of a key.</summary>
public sealed class LocalizedLabel(string key) : Component
{
    [ZInject] readonly LocalizationService localizationService = null!;

    protected override void Started() => Object.Get<Text>()!.Value = localizationService.LocalizedOrKey(key);
}
