namespace Server.Host;

/// <summary>Whether the server takes cheats and what proves nothing, such as a mock payment. Only --developer turns it on.</summary>
public sealed class DeveloperMode
{
    public bool IsOn { get; set; }

    /// <summary>For what is no command; a command is marked <see cref="DeveloperOnlyAttribute"/>.</summary>
    /// <param name="what">Begins the refusal, as "The fake network".</param>
    public void Demand(string what)
    {
        if (!IsOn) throw new Refusal($"{what} needs a server in developer mode");
    }
}
