using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Backend;

/// <summary>How linking a second kind of account ended, and what is left to do.</summary>
public sealed class MarloMergeResult : MarloAuthorizeResult
{
    public MarloMergeSuccessInstructions SuccessInstructions { get; set; }
    /// <summary>Server data to sign in with again.</summary>
    public JObject? ReauthorizeData { get; set; }
    /// <summary>The accounts of which the player keeps one.</summary>
    public MergeConflictResolutionVariant[] ResolutionVariants { get; set; } = [];
    /// <summary>The server's answer has not come. It may have merged the accounts all the same.</summary>
    public bool IsUnanswered { get; set; }

    public override string ToString() => base.ToString() + (Success ? "; SuccessInstructions:" + SuccessInstructions : "");
}

public enum MarloMergeSuccessInstructions
{
    None = 0,
    /// <summary>Sign in with the new server data.</summary>
    Reauthorize = 1,
    /// <summary>Let the player choose an account.</summary>
    ResolveConflict = 2,
}

/// <summary>One of the accounts that a conflict is about.</summary>
/// <param name="Data">What the player should know of it.</param>
/// <param name="AuthParams">The server's own: sent back as it came.</param>
/// <param name="PrevRequestAuth">A credential: never log it.</param>
public sealed record MergeConflictResolutionVariant(string UserId, JObject Data, JToken? AuthParams, string? PrevRequestAuth)
{
    public JObject? ExtraProjectData { get; set; }

    public override string ToString() => $"{nameof(MergeConflictResolutionVariant)}: userId={UserId}";
}

/// <summary>A refusal in the middle of a merge.</summary>
public sealed class MarloMergeJsonError : ApiError, IMarloAuthorizeErrorData;
