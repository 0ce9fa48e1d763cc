using Engine;

namespace Halden.Services.Ads;

/// <summary>The films that a platform can show; the player gets something for each.</summary>
public interface IRewardedVideos
{
    bool IsAvailable { get; }

    /// <summary>Ends with the film; false when it was not seen to its end.</summary>
    Task<bool> Show(string placement, CancellationToken token);
}

/// <summary>A desktop has none.</summary>
public sealed class NoRewardedVideos : IRewardedVideos, IDefaultBindGlobal
{
    public bool IsAvailable => false;
    public Task<bool> Show(string placement, CancellationToken token) => Task.FromResult(false);
}
