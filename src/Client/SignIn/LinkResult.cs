namespace Halden.SignIn;

/// <summary>How the linking of another kind of account has ended.</summary>
public enum LinkResult
{
    Linked,
    /// <summary>By the player, who need not be told.</summary>
    Cancelled,
    /// <summary>Refused, or not known because an answer was lost: another try tells.</summary>
    Failed,
}
