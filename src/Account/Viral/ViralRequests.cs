/*
 * Carries what the game asks of ViralController and what it gets back; requests are records that
 * compare their arrays by reference, not by content.
 */
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Viral;

public sealed record ViralInviteRequest(IBaseUser[]? TargetUsers, ViralRequestMessage? Message);

public sealed record ViralMessageRequest(IBaseUser[]? TargetUsers, ViralRequestMessage? Message);

public sealed record ViralStreamRequest(ViralRequestMessage? Message);

public enum ViralResponseStatus
{
    /// <summary>
    /// Has to stay 0: a response whose Status nobody sets, such as a refusal by ViralController,
    /// then counts as failed.
    /// </summary>
    FAILED = 0,
    SUCCESS = 1,
    CANCELLED = 2,
}

public abstract class ViralResponse
{
    public ViralResponseStatus Status { get; init; }
    public string? ErrorMessage { get; init; }
}

public sealed class ViralInviteResponse : ViralResponse
{
    /// <summary>Who got the invitation.</summary>
    public IBaseUser[]? Users { get; init; }
}

public sealed class ViralMessageResponse : ViralResponse
{
    public IBaseUser[]? Users { get; init; }
}

public sealed class ViralStreamResponse : ViralResponse
{
    public string? PostId { get; init; }
}
