namespace Halden.Match.Handlers;

/// <summary>Does on the battlefield what one command of the combat server says. <see cref="NetworkController"/> finds them all.</summary>
public interface IGameCommandHandler : IDisposable
{
    /// <summary>Called once, when the container has filled the [ZInject] fields.</summary>
    void Constructor();
}
