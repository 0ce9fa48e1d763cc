using Engine;
using Quillfen.Kinlay.Engine.Android;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Common;

/// <summary>
/// What the build is, and the texts that ship with it. The desktop client names itself a phone's to the account service.
/// </summary>
public static class KinlayEngineUtils
{
    public static bool IsEditor => false;
    public static bool IsMac => OperatingSystem.IsMacOS();
    public static bool IsWindows => OperatingSystem.IsWindows();

    public static Platform GetPlatform => Platform.ANDROID;
    public static bool GetPlatformIsAndroid => true;
    public static bool GetPlatformIsIos => false;
    public static bool GetPlatformIsMobile => true;
    public static bool GetPlatformIsDesktop => false;
    public static bool GetPlatformIsWeb => false;

    public static AndroidActivity GetEngineActivity() => new();
    public static AndroidActivity GetEngineContext() => GetEngineActivity().ApplicationContext;

    public static string? ReadFromResources(string file)
    {
        string name = PrepareFilenameForResourcesLoad(file);
        string? text = Assets.Text(name);
        if (string.IsNullOrEmpty(text)) Log.Trace($"File {name} not found in resources or empty");
        return text;
    }

    public static T? ReadFromResources<T>(string file) => ConvertFileContent<T>(ReadFromResources(file));
    public static string? ReadJsonStringFromResources(string file) => RemoveCommentsFromFileContent(ReadFromResources(file));

    /// <summary>These files are small and lie on the disk, so the answer is there at once.</summary>
    public static async MarloTask<string?> ReadFromResourcesAsync(string file, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        return Assets.Text(PrepareFilenameForResourcesLoad(file));
    }

    public static async MarloTask<T?> ReadFromResourcesAsync<T>(string file, CancellationToken token) =>
        ConvertFileContent<T>(await ReadFromResourcesAsync(file, token));
    public static async MarloTask<string?> ReadJsonStringFromResourcesAsync(string file, CancellationToken token) =>
        RemoveCommentsFromFileContent(await ReadFromResourcesAsync(file, token));

    public static T? ConvertFileContent<T>(string? text) =>
        string.IsNullOrEmpty(text) ? default : Newtonsoft.Json.JsonConvert.DeserializeObject<T>(RemoveCommentsFromFileContent(text)!);

    /// <summary>The name by which a shipped text is found: from below its folder "Resources", without the ending.</summary>
    public static string PrepareFilenameForResourcesLoad(string file)
    {
        const string root = "Resources/";
        string name = file.Replace('\\', '/');
        int start = name.IndexOf(root, StringComparison.Ordinal);
        if (start >= 0) name = name[(start + root.Length)..];
        int dot = name.LastIndexOf('.');
        return dot < 0 ? name : name[..dot];
    }

    /// <summary>Only lines that begin with "//" are comments.</summary>
    public static string? RemoveCommentsFromFileContent(string? text) =>
        string.IsNullOrEmpty(text) ? null : string.Join('\n', text.Split('\n').Where(line => !line.StartsWith("//", StringComparison.Ordinal)));
}
