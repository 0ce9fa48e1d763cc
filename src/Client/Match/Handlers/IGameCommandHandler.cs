namespace Halden.Match.Handlers;

/// <summary>Does on the battlefield what one command of the combat server says. Each class is found by itself and made once for a battle.</summary>
public interface IGameCommandHandler : IDisposable
{
    /// <summary>Called once, when the marked fields are filled.</summary>
    void Constructor();
}
