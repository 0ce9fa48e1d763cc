namespace Server.Host;

/// <summary>Whether the server takes what only developers may do, such as a sign-in without proof. As shipped it does not.</summary>
public sealed class Development
{
    public bool IsOn { get; set; }

    /// <param name="what">Begins the refusal, as "The fake network".</param>
    public void Demand(string what)
    {
        if (!IsOn) throw new Refusal($"{what} needs a server with development settings");
    }
}
