using Quillfen.Stratum.Logging;

namespace Quillfen.Stratum.Data;

/// <summary>What the mapper says about data that it can't use.</summary>
static class DataLog
{
    public static void Error(string message, Exception? failure = null)
    {
        EngineConsole.LogError(message);
        if (failure is not null) EngineConsole.LogException(failure);
    }
}
