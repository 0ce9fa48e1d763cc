/*
 * Carries card ids as data; applying it does nothing here.
 */
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

public sealed class BonusCardBuff : BuffDef
{
    [DataName("card_ids")] public string[] CardIds { get; init; } = [];
}
