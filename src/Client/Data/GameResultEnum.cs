/*
 * Says how a game ended, with Draw as the default value.
 */
using Quillfen.Stratum.Data;

namespace Halden.Data;

public enum GameResultEnum
{
    [DataName("draw")] Draw,
    [DataName("win")] Win,
    [DataName("lose")] Lose,
}
