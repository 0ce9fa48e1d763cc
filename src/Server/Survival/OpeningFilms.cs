using Halden.Common;
using Server.Content;
using Server.Films;
using Server.Host;

namespace Server.Survival;

/// <summary>A film shortens the wait for a region. The client asks for it with the toy machine's command.</summary>
sealed class OpeningFilms(Regions regions, SurvivalSync sync, FilmRequests films, Matches.Matches matches, GameContent content)
{
    const string action = "survival_film";

    readonly float cut = content.Section<float>($"films/{action}/cuts_opening_time_by");

    public bool IsOpening(PlayerId player) => regions.FindOpening(player) != null;

    public void RequestFilm(Client client) => films.Request(client, action, onWatched: () =>
    {
        regions.Hasten(client.Player, cut);
        // The client has asked for its sync before it reported the film, and got the old time.
        if (matches.Of(client.Player) == null) sync.Send(client);
    });
}
