namespace Halden.Common;

public static partial class Constants
{
    /// <summary>The owner of what belongs to nobody.</summary>
    public static readonly PlayerId noPlayer = 0;
    /// <summary>The state of a destroyed nexus.</summary>
    public const int maxNexusStates = 3;
}
