namespace Halden.Match.Bubbles;

/// <summary>What a small popup over the field says to have changed.</summary>
public enum ChangeResourceEnum
{
    Unknown,
    Mana,
    Food,
    Capability
}
