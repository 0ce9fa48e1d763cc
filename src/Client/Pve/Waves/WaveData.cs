using Quillfen.Stratum.Data;

namespace Halden.Pve.Waves;

/// <summary>The design of one wave. Only the map generator reads it, and draws the wave's pawns from it.</summary>
public sealed class WaveData : IData
{
    /// <summary>The groups of the wave; each enters at one gate.</summary>
    [DataName("waves")] public WaveConfigData[] waveConfig = [];

    public sealed class WaveConfigData : IData
    {
        /// <summary>The group's number on its map, by which the generator's settings choose near or far gates.</summary>
        [DataName("sequence")] public int sequence;
        /// <summary>The second of the match clock. That of the first group holds for the whole wave.</summary>
        [DataName("delay")] public int delay;
        /// <summary>The most kinds of pawns.</summary>
        [DataName("variety")] public int variety;
        /// <summary>Pawns are drawn until their power has used this up.</summary>
        [DataName("wave_power")] public int wavePower;
        [DataName("pawns")] public PawnConfigData[] pawns = [];

        public sealed class PawnConfigData : IData
        {
            [DataName("pawn")] public string pawn = "";
            [DataName("power")] public int power;
            /// <summary>Its chance in a draw, against the weights of the others.</summary>
            [DataName("weight")] public int weight;
            [DataName("interval")] public float[] interval = [];
            [DataName("max")] public int max;
        }
    }
}
