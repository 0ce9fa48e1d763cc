/*
 * Stops set-up mistakes with an InvalidOperationException named after the public method that was
 * called, which therefore never returns; a failed folder copy logs its cause first, because the
 * exception thrown does not carry it.
 */
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Sdk;

/// <summary>Stops a developer whose project is set up wrongly.</summary>
public static class KinlayVerify
{
    public static void FB_KINLAY_ON() => Raise(nameof(FB_KINLAY_ON), "Turn on Facebook Support in Editor->Kinlay->Settings.");

    public static void CopyPluginFolderFailed(string destinationPath, Exception exception)
    {
        Log.Error($"{exception.Message}\n{exception.StackTrace}");
        Raise(nameof(CopyPluginFolderFailed), $"Cannot rewrite \"{destinationPath}\".\nPerhapse folder is locked or held by other process.");
    }

    static void Raise(string name, string message) => throw new InvalidOperationException($"!WTF! {name} verify error: {message}");
}
