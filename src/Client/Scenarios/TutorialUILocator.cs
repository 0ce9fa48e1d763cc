using Engine;

namespace Halden.Scenarios;

/// <summary>Lets lessons find its object by a name, for as long as the object exists.</summary>
public sealed class TutorialUILocator(string key) : Component
{
    [ZInject] readonly ScenarioService scenarioService = null!;

    protected override void Created() => scenarioService.RegisterUIElement(key, Rect);
    protected override void Destroyed() => scenarioService.UnregisterUIElement(key);
}
