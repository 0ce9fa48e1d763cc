using Engine;
using Halden.App;

namespace Halden.Ui.Widgets;

/// <summary>Beside a text: says which version of the game this is.</summary>
public sealed class VersionLabel : Component
{
    protected override void Enabled() => Object.Get<Text>()!.Value = ApplicationBuildVersion.BuildVersion;
}
