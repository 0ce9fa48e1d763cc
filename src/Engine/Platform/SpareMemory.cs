using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Memory that the program's libraries hold in case it is needed again.</summary>
static class SpareMemory
{
    /// <summary>
    /// How many bytes of decoded picture files may be kept. <see cref="Pictures"/> keeps them in the size in which they are seen.
    /// </summary>
    const long decodedLimit = 12 << 20;

    public static void Limit() => SKGraphics.SetResourceCacheTotalByteLimit(decodedLimit);

    /// <summary>Gives the spare memory back to the system. This takes a frame or two, so it is for a change of scene.</summary>
    public static void Release()
    {
        SKGraphics.PurgeAllCaches();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        ReleaseGaps();
    }

    /// <summary>The GNU allocator keeps the gaps in its heap until it is told; no other library has this call.</summary>
    public static unsafe void ReleaseGaps()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out nint trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
