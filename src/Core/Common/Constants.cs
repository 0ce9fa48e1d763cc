/*
 * Holds fixed ids, limits and keys that code in several areas can share. The ids are static
 * readonly because a struct of this program can't be const; the numbers and texts are compiled
 * into their users.
 */
namespace Halden.Common;

public static class Constants
{
    /// <summary>
    /// The 0 becomes a PlayerId through its implicit conversion from long.
    /// </summary>
    public static readonly PlayerId noPlayer = 0;

    /// <summary>The computer opponent of practice, training, survival and missions.</summary>
    public static readonly PlayerId enemy = 1;

    /// <summary>
    /// Without a "|" the whole text becomes the name and the level is 0.
    /// </summary>
    public static readonly CardId gateTowerId = new("tower_666_wave");

    public const float deactivateTransparencyValue = .5f;
    public const float defaultLoadingFadeTime = .3f;
    public const int maxNexusStates = 3;
    public const int maxBuildRadius = 7;

    public const string defaultBiome = "biome_forest";
    public const string statisticUnknown = "unknown";
    public const string tutorialFlagSection = "tutorial";
    public const string enableNotificationKey = "enableNotificationKey";
    public const string debugPushNotificationsPrefKey = "debug_notifications";

    /// <summary>Tags of the static files.</summary>
    public const string staticFilesDictTag = "dict", staticFilesL10NTag = "l10n";

    /// <summary>Properties of shaders.</summary>
    public const string tiling = "_TexTiling", transparency = "_Transparency", alternativeColorFlag = "_ALTERNATIVE_COLOR";
}
