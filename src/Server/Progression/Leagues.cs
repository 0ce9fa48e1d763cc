using Halden.InGameEvents;
using Server.Content;
using Server.Events;
using Server.Players;

namespace Server.Progression;

/// <summary>Which league a player is in. While the season rests, all top players wait in the lowest top league.</summary>
public sealed class Leagues(EventCalendar calendar, GameContent content)
{
    readonly LeagueRules[] all = content.Rules.leagues;

    public SeasonRules Rules { get; } = content.Section<SeasonRules>("top_season");
    public RecurringEvent Season { get; } = calendar[InGameEventTypeEnum.TopLeague];

    /// <summary>The highest league that has no seasons.</summary>
    public LeagueRules BelowTop => At(Rules.floor - 1);

    public LeagueRules At(int rating) => all.Last(league => league.from <= rating);

    public LeagueRules Of(Player player) => At(Rests(player.Rating) ? Rules.floor : player.Rating);

    /// <summary>A rating of the top leagues between two seasons: it does not move, and its steps can't be claimed.</summary>
    public bool Rests(int rating) => rating >= Rules.floor && !Season.Run.IsActive;

    /// <summary>The ratings of those who are in a league now; null for a league that is unknown or closed.</summary>
    public (int From, int Below)? RangeOf(string id)
    {
        var open = all.Where(league => league.from == Rules.floor || !Rests(league.from)).ToList();
        int index = open.FindIndex(league => league.id == id);
        if (index < 0) return null;
        return (open[index].from, open.ElementAtOrDefault(index + 1)?.from ?? int.MaxValue);
    }
}
