/*
 * Tells towers from spells; TowerModel and SpellModel each answer with a constant.
 */
namespace Halden.Data;

public enum CardTypeEnum
{
    Unknown,
    Tower,
    Spell,
}
