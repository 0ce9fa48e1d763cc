using Quillfen.Stratum.Data;

namespace Server.Slots;

/// <summary>A row of the toy machine's odds in server.json.</summary>
public sealed class SpinOutcome : IData
{
    /// <summary>Stands among the rewards for the coins in the pool.</summary>
    public const string Jackpot = "jackpot";

    /// <summary>Empty for a loss.</summary>
    [DataName("pattern")] public string pattern = "";
    [DataName("chance")] public int chance;
    [DataName("rewards")] public string[] rewards = [];
}
