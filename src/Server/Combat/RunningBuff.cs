/*
 * Pairs a buff's definition with its end, fixed once made.
 */
using Halden.Combat.Buffs;

namespace Server.Combat;

sealed record RunningBuff(BuffDef Buff, double End);
