using Quillfen.Stratum.Data;

namespace Halden.Cards.Rewards;

/// <summary>The pictures of one kind of reward.</summary>
public sealed class RewardData : IData
{
    [DataName("icon")] public string? defaultIconPath;
    [DataName("mini_icon")] public string? miniIconPath;
    [DataName("no_background")] public string? noBackgroundPath;
}
