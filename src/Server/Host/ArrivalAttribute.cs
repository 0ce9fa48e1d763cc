namespace Server.Host;

/// <summary>Marks a method that <see cref="Arrivals"/> calls with the <see cref="Client"/> of an arriving player.</summary>
[AttributeUsage(AttributeTargets.Method)]
public abstract class ArrivalAttribute(Stage stage) : Attribute
{
    public Stage Stage { get; } = stage;

    /// <summary>Within a stage the lower goes first; equal ones go by the names of class and method.</summary>
    public int Order { get; set; }
}

/// <summary>The method runs at each login, also after a restart of the client.</summary>
public sealed class AtLoginAttribute(Stage stage = Stage.Sync) : ArrivalAttribute(stage);

/// <summary>The method runs when the player is back in the menu. Profile and cards have been sent by then.</summary>
public sealed class AtHomeAttribute(Stage stage = Stage.Sync) : ArrivalAttribute(stage);

/// <summary>The method runs when the player's connection to the game has ended for good. Nothing can be sent to it.</summary>
public sealed class AtLeaveAttribute(Stage stage = Stage.Sync) : ArrivalAttribute(stage);
