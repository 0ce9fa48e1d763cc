using Newtonsoft.Json.Linq;

namespace Server.Combat;

/// <summary>The pawns of a wave that enter at one gate, in their order.</summary>
/// <param name="Time">On the battle's clock, which counts the delay at the start.</param>
/// <param name="Gate">The index of its cell. Clients pass over it, so their record of waves does not have it.</param>
sealed record WaveGroup(int Time, int Gate, string[] Pawns)
{
    /// <param name="waves">Counts by second, gate and pawn.</param>
    public static WaveGroup[] ReadAll(JToken waves) =>
    [
        .. from wave in waves.ToObject<Dictionary<int, Dictionary<int, Dictionary<string, int>>>>()
           from gate in wave.Value
           select new WaveGroup(wave.Key, gate.Key, [.. gate.Value.SelectMany(pawn => Enumerable.Repeat(pawn.Key, pawn.Value))])
    ];
}
