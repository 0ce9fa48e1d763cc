namespace Halden.Combat.Maps;

/// <summary>What a match is played on.</summary>
public sealed class LevelModel(MapModel map) : IDisposable
{
    public MapModel Map { get; } = map;

    public void Dispose() => Map.Dispose();
}
