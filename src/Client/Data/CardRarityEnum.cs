/*
 * Grades cards; the price tables of levels are keyed by it.
 */
using Quillfen.Stratum.Data;

namespace Halden.Data;

public enum CardRarityEnum
{
    [DataName("common")] Common,
    [DataName("rare")] Rare,
    [DataName("epic")] Epic,
}
