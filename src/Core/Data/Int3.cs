/*
 * Holds three whole numbers compared by value, written to JSON as an array.
 */
namespace Quillfen.Stratum.Data;

public readonly record struct Int3(int X, int Y, int Z);
