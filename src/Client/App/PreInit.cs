using Engine;
using Quillfen.Stratum.Logging;

namespace Halden.App;

/// <summary>The first step of the program, before anything loads an asset.</summary>
public static class PreInit
{
    public const int TargetFrameRate = 30;

    /// <summary>Brings the assets up inside the call. Where that fails, it is tried once more a second later.</summary>
    public static void Run(Action initializeAssets)
    {
        EngineConsole.Log("Pre init started");
        try
        {
            EngineConsole.Log("Start Assetry Initialize");
            initializeAssets();
            EngineConsole.Log("Complete Assetry Initialize");
        }
        catch (Exception error)
        {
            EngineConsole.Log("Error Assetry Initialize");
            WaitAndRepeat(initializeAssets).Forget();
            EngineConsole.LogException(error);
        }
    }

    static async Task WaitAndRepeat(Action initializeAssets)
    {
        EngineConsole.LogError("WaitAndRepeat started");
        await Wait.Seconds(1, Timing.Scaled);
        initializeAssets();
    }
}
