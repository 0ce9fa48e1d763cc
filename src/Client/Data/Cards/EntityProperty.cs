using Halden.Combat.Modules;

namespace Halden.Data.Cards;

/// <summary>One line of a card's details.</summary>
public abstract class EntityProperty : GameDef
{
    public abstract EntityPropertyTypeEnum PropertyType { get; }
    /// <summary>Drawn as a part of the line before it.</summary>
    public abstract bool IsSubProperty { get; }
    public abstract string? GetValue(int level);
}
