/*
 * Gives the version text and the build numbers, which are read from BuildNumber.json on first use
 * and then stay in memory for the life of the process.
 */
using Engine;
using Newtonsoft.Json;

namespace Halden.App;

/// <summary>The version as players see it.</summary>
public static class ApplicationBuildVersion
{
    const string format = "v.{0} ({1})";

    /// <summary>
    /// A failed read is kept too: Lazy throws the same error at later calls and does not read the
    /// file again.
    /// </summary>
    static readonly Lazy<Dictionary<BuildNumberType, int>> numbers = new(static () =>
        JsonConvert.DeserializeObject<Dictionary<BuildNumberType, int>>(File.ReadAllText(Assets.PathOf("BuildNumber.json")))!);

    public enum BuildNumberType { Android, iOS }

    /// <summary>
    /// Version 1.2 with Android number 34 gives "v.1.2 (34)", on iOS as well.
    /// </summary>
    public static string BuildVersion => field ??= string.Format(format, Engine.App.Version, BuildNumberAndroid);

    public static int BuildNumber => BuildNumberAndroid;
    public static int BuildNumberAndroid => GetBuildNumber(BuildNumberType.Android);
    public static int BuildNumberIos => GetBuildNumber(BuildNumberType.iOS);

    /// <summary>
    /// Throws when the file has no entry for the type.
    /// </summary>
    public static int GetBuildNumber(BuildNumberType type) => numbers.Value[type];

    // Hooks for a build pipeline. The running game never changes its numbers.
    public static void IncrementBuildNumber(BuildNumberType type) { }

    public static void IncrementBuildVersionAndroid() => IncrementBuildNumber(BuildNumberType.Android);

    public static void IncrementBuildVersionIos() => IncrementBuildNumber(BuildNumberType.iOS);
}
