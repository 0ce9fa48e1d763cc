/*
 * Answers questions about the device, the screen and the memory, mostly by asking .NET or the
 * engine anew at each call. The static helpers hold the rules for reading a version or a system's
 * family out of a text, and the instance methods feed them with what the running system says of
 * itself. ProjectExtraParams and StatisticModel read their values through the interface.
 */
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Utils;

namespace Halden.Statistics;

/// <summary>What the game runs on.</summary>
public interface IPlatformStuff
{
    string PersistentPath { get; }
    int GetScreenWidth();
    int GetScreenHeight();
    float GetScreenDpi();
    string GetVersion();
    string GetShortVersion();
    /// <summary>What the game uses, in megabytes.</summary>
    long GetRam();
    /// <summary>What the device has, in megabytes.</summary>
    int GetAvailableRAM();
    string GetTypeConnection();
    /// <summary>Signs the device's guest in: never send or log it.</summary>
    string? GetDeviceId();
    string GetDeviceModel();
    string GetOperatingSystem();
    string GetOperatingSystemVersion();
    string GetGraphicsDevice();
    /// <summary>The engine itself frees what is no longer shown. With gcCollect the program gives back unused memory at once.</summary>
    void UnloadUnusedAssets(bool gcCollect);
}

/// <inheritdoc cref="IPlatformStuff"/>
public sealed partial class PlatformStuff(PlayerFolder folder, Screen screen, IDevice device) : IPlatformStuff, IDefaultBindGlobal
{
    const int megabyte = 1048576;

    public string PersistentPath => FileUtility.appendToPath(folder.Folder, "data");
    public int GetScreenWidth() => (int)screen.Pixels.X;
    public int GetScreenHeight() => (int)screen.Pixels.Y;
    public float GetScreenDpi() => screen.Dpi;
    public string GetVersion() => Engine.App.Version;
    public string GetShortVersion() => ShortVersion(GetVersion());
    /// <summary>
    /// The working set of this process, in whole megabytes: the division drops the rest.
    /// </summary>
    public long GetRam() => Environment.WorkingSet / megabyte;
    /// <summary>
    /// Despite the name this is not the free memory but the total that the garbage collector may
    /// count on, which can be less than the machine has if the process runs under a limit.
    /// </summary>
    public int GetAvailableRAM() => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / megabyte);
    /// <summary>
    /// Tells only whether there is a network at all. Any kind of connection goes by the name of the
    /// local one.
    /// </summary>
    public string GetTypeConnection() => NetworkInterface.GetIsNetworkAvailable() ? "ReachableViaLocalAreaNetwork" : "NotReachable";
    public string? GetDeviceId() => device.Id;
    public string GetDeviceModel() => "PC " + RuntimeInformation.OSArchitecture;
    public string GetOperatingSystem() => FamilyOf(RuntimeInformation.OSDescription, GetDeviceModel());
    public string GetOperatingSystemVersion() => VersionIn(RuntimeInformation.OSDescription);
    public string GetGraphicsDevice() => screen.GraphicsDevice;

    public void UnloadUnusedAssets(bool gcCollect)
    {
        if (!gcCollect) return;
        GC.Collect();
        // Collecting only queues objects that have finalizers. The wait blocks this thread until
        // those have run and let go of what they hold.
        GC.WaitForPendingFinalizers();
    }

    public static bool CheckPackageAppIsPresent(string package) => KinlayEngineUtils.GetEngineActivity().InstalledPackages.Contains(package);

    /// <summary>
    /// Keeps the first two parts: "1.12.3" becomes "1.12", and "7" stays "7".
    /// </summary>
    public static string ShortVersion(string version) => string.Join('.', version.Split('.').Take(2));

    /// <summary>
    /// The first match wins, so the order counts: a text that names both Android and Linux is taken
    /// for Android. The model matters only there, to tell Amazon's devices from the others.
    /// </summary>
    public static string FamilyOf(string system, string model)
    {
        system = system.ToLowerInvariant();
        // The system's text is in lower case by now, so the names to look for must be too.
        bool Is(params string[] names) => names.Any(system.Contains);
        return Is("android") ? model.Contains("amazon", StringComparison.OrdinalIgnoreCase) ? "FireOs" : "Android"
            : Is("ios", "iphone", "ipad") ? "IOS"
            : Is("osx", "mac") ? "OSX"
            : Is("windows") ? "Windows"
            : Is("linux", "debian", "ubuntu", "fedora") ? "Linux"
            : Is("tvos") ? "tvOS"
            : Is("blackberry") ? "Blackberry"
            : "unknown";
    }

    /// <summary>
    /// Takes the first run that matches: "Microsoft Windows 10.0.19045" gives "10.0.19045". Without
    /// a match the result is an empty text, not null.
    /// </summary>
    public static string VersionIn(string system) => Digits().Match(system).Value;

    [GeneratedRegex(@"[\d|\.]+")]
    private static partial Regex Digits();
}
