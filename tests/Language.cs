using System.Globalization;
using System.Runtime.CompilerServices;

namespace Tests;

static class Language
{
    /// <summary>On every computer the tests read the game's English texts, with the digits and dates that the program gives itself.</summary>
    [ModuleInitializer]
    public static void BeEnglish()
    {
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        Environment.SetEnvironmentVariable("LC_ALL", "C"); // For the system's tools: a Turkish xwininfo says "MaxImIzed".
    }
}
