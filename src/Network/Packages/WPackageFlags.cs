namespace Quillfen.Network.Packages;

/// <summary>The bits of a package's flags; the low four hold the body's format.</summary>
public static class WPackageFlags
{
    public const ushort formatMask = 0x0F, argumetsExpectedFlag = 0x10, responseExpectedMask = 0x20;
}
