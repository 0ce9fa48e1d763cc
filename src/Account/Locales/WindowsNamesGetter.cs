using System.Globalization;
using System.Runtime.InteropServices;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Locales;

public sealed partial class WindowsNamesGetter : IPlatformCultureNamesGetter
{
    public bool CheckPlatformSupport(Platform platform) => platform == Platform.DESKTOP && KinlayEngineUtils.IsWindows;

    public IEnumerable<string> GetCulturesNames()
    {
        yield return NameOf(GetUserDefaultLCID());
    }

    /// <summary>Empty for a number that no culture has.</summary>
    public static string NameOf(int localeId)
    {
        try
        {
            return CultureInfo.GetCultureInfo(localeId).Name;
        }
        catch (ArgumentException)
        {
            return "";
        }
    }

    [LibraryImport("KERNEL32.DLL")]
    private static partial int GetUserDefaultLCID();
}
