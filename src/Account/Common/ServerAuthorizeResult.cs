namespace Quillfen.Kinlay.Common;

/// <summary>What the account service answered to a sign-in; the data is its whole reply.</summary>
public sealed class ServerAuthorizeResult : Result
{
    /// <summary>One more complete sign-in may succeed.</summary>
    public bool CanTryReathorize { get; set; }
}
