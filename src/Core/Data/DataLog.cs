using System.Diagnostics;
using Newtonsoft.Json.Linq;

namespace Quillfen.Stratum.Data;

/// <summary>What the mapper says about data that it can't use.</summary>
static class DataLog
{
    public static void Error(string message, Exception? failure = null) =>
        Trace.TraceError(failure is null ? message : message + "\n" + failure);

    public static string Text(JToken token) => token.ToString();
}
