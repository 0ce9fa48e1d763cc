namespace Halden.Combat.Modules;

/// <summary>Marks a tower that belongs to whoever stands beside it.</summary>
public interface IDerelict;
