namespace Quillfen.Stratum.Utils;

public static class Mask
{
    public static bool CheckContainsInMask(int mask, int value) => (mask | value) == mask;

    /// <summary>Fractions are cut off; an infinite mask contains the sign bit alone.</summary>
    public static bool CheckContainsInMask(float mask, int value) => CheckContainsInMask(float.IsPositiveInfinity(mask) ? int.MinValue : (int)mask, value);

    public static int GetOrMask(int mask, int value) => mask | value;

    /// <summary>False for two masks that both have the sign bit, whatever else they share.</summary>
    public static bool CheckMasksIntersection(int mask1, int mask2) => (mask1 & mask2) > 0;
    public static bool CheckMasksIntersection(uint mask1, uint mask2) => (mask1 & mask2) != 0;
}
