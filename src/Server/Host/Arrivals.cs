using System.Reflection;
using Halden.App.States;
using Halden.Shops.Offers;

namespace Server.Host;

/// <summary>Takes a player who logs in, comes home or leaves through the methods marked for that, by stages and in one turn.</summary>
public sealed class Arrivals
{
    readonly List<Step> steps = [];

    public Arrivals(Clients clients) => clients.Left += client =>
    {
        if (!client.IsInMatch) Run<AtLeaveAttribute>(client);
    };

    public void Add(object feature, MethodInfo method, ArrivalAttribute marker) =>
        steps.Add(new(marker, $"{method.DeclaringType}.{method.Name}", method.CreateDelegate<Action<Client>>(feature)));

    [Answers]
    void LogIn(StartGameCommand _, Client client) => Run<AtLoginAttribute>(client);

    public void ComeHome(Client client) => Run<AtHomeAttribute>(client);

    /// <summary>The offers are the last thing that a client asks for on its way back from a match.</summary>
    [Answers]
    void ComeHome(ForceSyncOffersCommand _, Client client) => ComeHome(client);

    [AtLogin(Stage.SyncEnd)]
    void EndSync(Client client) => client.Send(new OnSyncEndCommand());

    void Run<TMarker>(Client client) where TMarker : ArrivalAttribute
    {
        var due = steps.Where(step => step.Marker is TMarker)
            .OrderBy(step => step.Marker.Stage)
            .ThenBy(step => step.Marker.Order)
            .ThenBy(step => step.Name, StringComparer.Ordinal);
        foreach (var step in due) step.Run(client);
        client.IsLoggedIn = true;
        client.IsAtHome = true;
    }

    sealed record Step(ArrivalAttribute Marker, string Name, Action<Client> Run);
}
