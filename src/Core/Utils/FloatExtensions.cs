namespace Quillfen.Stratum.Utils;

public static class FloatExtensions
{
    /// <summary>Whether the numbers are equal except for rounding errors.</summary>
    public static bool Approximately(this float a, float b) =>
        Math.Abs(a - b) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);
}
