/*
 * Hands its result on unchanged, as it overrides nothing of Part.
 */
namespace Halden.Combat.Parts;

public sealed class MeleePart : Part;
