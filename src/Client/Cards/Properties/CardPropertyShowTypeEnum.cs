namespace Halden.Cards.Properties;

/// <summary>What a row says about the growth of its value.</summary>
public enum CardPropertyShowTypeEnum
{
    Default,
    /// <summary>What the next level would add.</summary>
    Diff,
    /// <summary>A value that has grown with this level stands out.</summary>
    Upgraded,
}
