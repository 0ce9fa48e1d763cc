using Quillfen.Stratum.Data;

namespace Server.Films;

/// <summary>What server.json says about the films of one action.</summary>
public sealed class FilmRules : IData
{
    [DataName("times_a_day")] public int timesADay = int.MaxValue;
    [DataName("rewards")] public string[] rewards = [];
    /// <summary>The chests after which the film is offered.</summary>
    [DataName("for_chests")] public string[] forChests = [];
}
