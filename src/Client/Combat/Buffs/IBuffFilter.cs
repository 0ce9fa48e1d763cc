namespace Halden.Combat.Buffs;

/// <summary>Marks what chooses among buffs.</summary>
public interface IBuffFilter;
