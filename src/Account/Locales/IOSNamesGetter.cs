using System.Runtime.InteropServices;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Engine.IOS;
using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Locales;

public sealed class IOSNamesGetter(NativeCall? plugin = null) : IPlatformCultureNamesGetter
{
    readonly NativeCall plugin = plugin ?? new();

    public bool CheckPlatformSupport(Platform platform) => platform == Platform.IOS;

    public IEnumerable<string> GetCulturesNames()
    {
        try
        {
            nint[] texts = new nint[plugin.GetPreferredNamesLenght()];
            plugin.GetPreferredNames(texts);
            return Array.ConvertAll(texts, Take);
        }
        catch (Exception error)
        {
            EngineConsole.LogException(error);
            return [""];
        }
    }

    /// <summary>The plug-in leaves it to us to free its texts.</summary>
    static string Take(nint text)
    {
        string name = Marshal.PtrToStringUTF8(text) ?? "";
        Marshal.FreeHGlobal(text);
        return name;
    }
}
