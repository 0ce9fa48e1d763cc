/*
 * Tests whether all the wanted bits are set: 6 has 2 but not 3, and flags of zero are found in
 * each value that isn't null.
 */
namespace Quillfen.Stratum.Utils;

public static class EnumExtensions
{
    public static bool HasFlags(this Enum? variable, Enum? flags)
    {
        if (variable == null || flags == null) return false;
        ulong wanted = Convert.ToUInt64(flags);
        return (Convert.ToUInt64(variable) & wanted) == wanted;
    }
}
