using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Ui;
using Halden.Ui.Oops;

namespace Halden.Match.Results;

/// <summary>Who has won, and what the player gets. Leaving it leads to the menu.</summary>
public sealed class GameResultsPresenter : BasePresenter<GameResultsView>
{
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    public override UILayerEnum Layer => UILayerEnum.Foreground;
    public override UIFlags Flags => UIFlags.NoThrobber;
    protected override string Key => settings.leaveGame;

    public async Task LoadAndShowWindow(PlayerId winner, CancellationToken token)
    {
        try
        {
            await LoadAndShowWindow(token);
            view!.ApplyGameResult(gameService.GetResult(winner), gameService.PlayerRatingResultDelta);
            while (rewardsController.PullRewards(out var items, out _)) userInventoryController.AddItems(items.Where(IsKept));
        }
        catch (Exception error) when (!token.IsCancellationRequested)
        {
            await oopsPresenter.ShowFailure(error, nameof(GameResultsPresenter));
        }
    }

    protected override void OnShow() => view!.onLeaveGame += Leave;
    protected override void OnHide() => view!.onLeaveGame -= Leave;

    void Leave()
    {
        CloseWindow();
        gameController.ResetGame(immediate: false).Forget();
    }

    /// <summary>The rest is only shown.</summary>
    static bool IsKept(ItemData item) =>
        item.type is RewardTypeEnum.Currency or RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock or RewardTypeEnum.PvpShopExp or RewardTypeEnum.PlayerExp;
}
