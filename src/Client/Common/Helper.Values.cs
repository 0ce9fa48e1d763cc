using Halden.Services;

namespace Halden.Common;

public static partial class Helper
{
    /// <summary>The argument of the command line that follows a key.</summary>
    public static string? GetStartArgument(string key, string? defaultValue) =>
        Environment.GetCommandLineArgs().Skip(1).SkipWhile(argument => argument != key).Skip(1).FirstOrDefault() ?? defaultValue;

    public static long Lerp(long a, long b, float t) => (long)(Math.Clamp(t, 0, 1) * (b - a) + a);

    public static T GetRandomValue<T>() where T : struct, Enum
    {
        var values = Enum.GetValues<T>();
        return values[RandomService.Range(0, values.Length, usePool: false)];
    }

    /// <summary>A copy in another size, each value at its old place.</summary>
    public static T[,] ArrayResize<T>(T[,] array, int newSizeX, int newSizeY)
    {
        var resized = new T[newSizeX, newSizeY];
        for (int x = 0; x < Math.Min(array.GetLength(0), newSizeX); x++)
            for (int y = 0; y < Math.Min(array.GetLength(1), newSizeY); y++) resized[x, y] = array[x, y];
        return resized;
    }
}
