/*
 * Lets several callers share one request, each with a task of its own, so that one can cancel
 * while the others keep waiting.
 */
using Halden.Common;

namespace Halden.Data.Profile;

/// <summary>Profiles that were asked for, and everybody who waits for them.</summary>
sealed class ProfileRequest(PlayerId[] userIds)
{
    readonly List<TaskCompletionSource<UserProfileModel?[]>> waiting = [];

    public PlayerId[] UserIds => userIds;
    public bool IsComplete { get; private set; }

    public async Task<UserProfileModel?[]> Wait(CancellationToken token)
    {
        var source = new TaskCompletionSource<UserProfileModel?[]>();
        waiting.Add(source);
        using var cancelling = token.Register(() => source.TrySetCanceled(token));
        return await source.Task;
    }

    public void Complete(UserProfileModel?[] profiles)
    {
        // Set first, as waiters may go on inside the loop and ask again; UserController then makes
        // a new request instead of adding to this list.
        IsComplete = true;
        // Try, because a source may be cancelled or already completed by an earlier reply.
        waiting.ForEach(source => source.TrySetResult(profiles));
    }
}
