using Engine;

namespace Halden.Ui.Components;

/// <summary>Holds the height that a rectangle has on telephones of one maker; nothing reads it here.</summary>
public sealed class IosRectOverride : Component
{
    public float height = -1;
}
