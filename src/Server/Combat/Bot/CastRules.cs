using Quillfen.Stratum.Data;

namespace Server.Combat.Bot;

sealed class CastRules : IData
{
    /// <summary>How far the rating of a character may lie from its opponent's.</summary>
    [DataName("rating_spread")] public int ratingSpread = 0;
    [DataName("cast")] public CharacterRules[] cast = [];

    public sealed class CharacterRules : IData
    {
        [DataName("name")] public string name = "";
        /// <summary>The rating from which players meet it. A later entry of the same name gives it a better deck.</summary>
        [DataName("from")] public int from = 0;
        [DataName("deck")] public string[] deck = [];
    }
}
