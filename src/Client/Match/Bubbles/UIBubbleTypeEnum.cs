namespace Halden.Match.Bubbles;

/// <summary>What hangs over the field lies in layers; later ones are drawn over earlier ones.</summary>
public enum UIBubbleTypeEnum
{
    Unknown,
    Nexus,
    Entities,
    Effects
}
