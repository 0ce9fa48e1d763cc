using System.Numerics;
using Engine;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Ui;

namespace Halden.Pve.Results;

/// <summary>
/// Shows the rewards of one goal: cards here, all else in the usual window. It adds nothing to what the player owns.
/// </summary>
public sealed class GameSurvivalResultsRewardsPresenter : BasePresenter<GameSurvivalResultsRewardsView>, IDefaultBindGlobal
{
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;

    public override UILayerEnum Layer => UILayerEnum.Foreground;
    protected override string Key => settings.survivalRewards;

    /// <summary>Ends when the player has seen them; this window is shown then.</summary>
    public async Task LoadOrShowWindow(string title, string? chestId, ItemData[] rewards, CancellationToken token)
    {
        if (view == null) await LoadWindow(token);
        if (!IsShown) ShowWindow();
        ItemData[] cards = [.. rewards.Where(item => item.type == RewardTypeEnum.CardExp)], others = [.. rewards.Except(cards)];
        if (string.IsNullOrEmpty(chestId) && cards.Length > 0) await view!.ApplyRewards(cards, token);
        if (others.Length == 0) return;
        HideWindow();
        await rewardsPresenter.LoadOrShowWindow(
            hasFloatIcons: false, autoMode: false, applyRewards: false, Vector2.Zero, title, chestId, others, token);
        rewardsPresenter.CloseWindow();
        ShowWindow();
    }
}
