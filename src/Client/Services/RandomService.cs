using System.Numerics;
using Engine;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Logging;

namespace Halden.Services;

/// <summary>
/// The game's random numbers. Those that have to be the same on the server come from the pool that it has sent; an entity
/// has a sequence of its own; all others come from one generator, which a match may seed.
/// </summary>
public sealed class RandomService : IDefaultBindGlobal, IInitializable, IDisposable
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameService gameService = null!;

    // Each thread may play a game of its own.
    [ThreadStatic]
    static RandomService? instance;

    Random random = new();
    EntitySequences sequences = new();
    int[] pool = [];
    int index;

    public static float Value => (instance?.random ?? Random.Shared).NextSingle();
    public static int Range(int minInclusive, int maxExclusive, bool usePool) => instance!.GetValue(minInclusive, maxExclusive, usePool);
    public static float Range(float minInclusive, float maxInclusive, bool usePool) => instance!.GetValue(minInclusive, maxInclusive, usePool);

    public void Initialize()
    {
        instance = this;
        commandServer.RegisterHandler<OnUpdateRandomPoolCommand>(OnUpdateRandomPoolCommand);
    }

    /// <summary>Outside the game there is no server whose pool could be awaited.</summary>
    public void InitializeForMapGenerator() => instance = this;

    public void Dispose()
    {
        instance = null;
        commandServer.UnregisterHandler<OnUpdateRandomPoolCommand>(OnUpdateRandomPoolCommand);
    }

    /// <summary>A match begins. The numbers of its entities begin anew, and so do their sequences.</summary>
    public void SetSeed(int seed)
    {
        EngineConsole.Log($"Set random seed {seed}");
        random = new(seed);
        sequences = new();
    }

    /// <summary>The next number of the pool, from 0 to 1.</summary>
    public float Next()
    {
        if (index < pool.Length)
        {
            EngineConsole.Log($"Take from random pool {pool[index]} (index {index})");
            return pool[index++] / 100f;
        }
        return gameService.GameMode == GameModeEnum.Training ? random.NextSingle() : throw new InvalidOperationException("Pool isn't exists or overflow");
    }

    public float GetValue(bool usePool) => usePool ? Next() : random.NextSingle();

    /// <summary>With the pool only a full 1 gives the greatest value, as on the server.</summary>
    public int GetValue(int minInclusive, int maxExclusive, bool usePool) =>
        usePool ? minInclusive + (int)MathF.Floor(Next() * (maxExclusive - minInclusive - 1)) : random.Next(minInclusive, maxExclusive);

    public float GetValue(float minInclusive, float maxInclusive, bool usePool) => minInclusive + GetValue(usePool) * (maxInclusive - minInclusive);

    /// <summary>The next number of the entity's own sequence, which is the same wherever the same draws are made.</summary>
    public int GetValue(EntityId entityId, int maxExclusive) => sequences.Next(entityId, maxExclusive);

    /// <summary>With the pool it can be any point between (0, 0) and (1, 1), also outside of the circle.</summary>
    public Vector2 InsideUnitCircle(bool usePool)
    {
        if (usePool) return new(Next(), Next());
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return new Vector2(cos, sin) * MathF.Sqrt(random.NextSingle());
    }

    void OnUpdateRandomPoolCommand(OnUpdateRandomPoolCommand command)
    {
        pool = command.pool;
        index = 0;
    }
}
