namespace Halden.Data;

/// <summary>How a line of a card's details is drawn.</summary>
public enum EntityPropertyTypeEnum
{
    Unknown,
    Title,
    Text,
    Property,
}
