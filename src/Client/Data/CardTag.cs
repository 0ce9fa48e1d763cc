namespace Halden.Data;

/// <summary>The category of a card.</summary>
public enum CardTag
{
    Unknown,
    Nexus,
    Derelict,
    Tower,
    Barrack,
    Fort,
    SurvivalPortal,
    Random,
    Spell,
    Pawn,
    PseudoPawn,
}
