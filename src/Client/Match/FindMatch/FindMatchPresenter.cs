using Halden.App;
using Halden.Common;
using Halden.Services;

namespace Halden.Match.FindMatch;

/// <summary>What the player reads while the server looks for an opponent.</summary>
public sealed class FindMatchPresenter : IService
{
    string[] tips = [];
    int tipsCount;

    public Task LoadService(CancellationToken token)
    {
        if (tips.Length == 0) tips = [.. LocalizationKeys.tipsDict.OrderBy(_ => RandomService.Value)];
        return Task.CompletedTask;
    }

    /// <summary>The key of the next tip; all have their turn before one comes again.</summary>
    public string NextTip() => tips[tipsCount++ % tips.Length];
}
