namespace Halden.Data;

/// <summary>What a card acts on.</summary>
public enum PropertyTargetEnum
{
    None,
    Nexus,
    Tower,
    Pawns,
    Earth,
    Air,
    EarthAir,
    Spell,
    All,
}
