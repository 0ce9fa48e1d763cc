/*
 * Adds no behaviour or data of its own to Part.
 */
namespace Halden.Combat.Parts;

public sealed class RangeDamagePart : Part;
