using System.Numerics;
using Engine;
using Halden.Cards.ChestOpening;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Ui;
using Halden.Ui.TopBar;

namespace Halden.Cards.RewardWindow;

/// <summary>
/// Shows what the player was given, group by group; chests are opened. It stays open between the groups: whoever has no more closes it.
/// Then money and experience may fly into the top bar.
/// </summary>
public sealed class RewardsPresenter : BasePresenter<RewardsView>, IDefaultBindGlobal
{
    [ZInject] readonly OpenChestRewardPopupPresenter openChestRewardPopupPresenter = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;
    readonly List<FloatRewards> floatRewards = [];

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.rewards;

    public Task LoadOrShowWindow(string? chestId, ItemData[] rewards, CancellationToken token) =>
        LoadOrShowWindow(
            hasFloatIcons: false, autoMode: false, applyRewards: true, Vector2.Zero, title: "", chestId, rewards, token);

    /// <param name="floatIconsWorldPos">From where the rewards fly into the top bar.</param>
    public Task LoadOrShowWindow(Vector2 floatIconsWorldPos, string? chestId, ItemData[] rewards, CancellationToken token) =>
        LoadOrShowWindow(true, false, true, floatIconsWorldPos, "", chestId, rewards, token);

    /// <param name="autoMode">Goes on by itself after a second.</param>
    /// <param name="applyRewards">False when the caller adds them to what the player owns.</param>
    /// <param name="title">Empty for the usual one.</param>
    /// <param name="chestId">The chest that the group is of, if any.</param>
    public async Task LoadOrShowWindow(
        bool hasFloatIcons, bool autoMode, bool applyRewards, Vector2 floatIconsWorldPos,
        string title, string? chestId, ItemData[] rewards, CancellationToken token)
    {
        if (string.IsNullOrEmpty(chestId) && !rewards.Any(RewardsView.IsShown))
        {
            if (applyRewards) userInventoryController.AddKeptItems(rewards);
            if (hasFloatIcons) Float(floatIconsWorldPos, rewards);
            return;
        }
        await Wait.Until(() => !IsLoading, token);
        if (view == null) await LoadWindow(token);
        if (!IsShown) ShowWindow();
        if (!string.IsNullOrEmpty(chestId))
        {
            await OpenChest(autoMode, applyRewards, title, chestId, rewards, token);
            return;
        }
        await view!.ApplyRewards(title, autoMode, applyRewards, rewards, token);
        if (hasFloatIcons) floatRewards.Add(new(floatIconsWorldPos, rewards));
    }

    /// <summary>Shows all that waits in the queue, then closes. If the window is open already, whoever opened it goes on with the queue.</summary>
    /// <param name="floatIconsWorldPos">From where the rewards fly into the top bar; null if they don't.</param>
    /// <param name="canGoOn">Asked before each group is taken.</param>
    public async Task ShowQueued(Vector2? floatIconsWorldPos, CancellationToken token, Func<bool>? canGoOn = null)
    {
        if (IsShown || IsLoading) return;
        try
        {
            while (canGoOn?.Invoke() != false && rewardsController.PullRewards(out var items, out string? chestId))
            {
                if (floatIconsWorldPos is { } place) await LoadOrShowWindow(place, chestId, items, token);
                else await LoadOrShowWindow(chestId, items, token);
            }
        }
        finally
        {
            if (IsShown) CloseWindow();
        }
    }

    protected override void OnHide()
    {
        foreach (var (place, rewards) in floatRewards) Float(place, rewards);
        floatRewards.Clear();
    }

    void Float(Vector2 place, ItemData[] rewards) => OnTopBarFloatIcon.Raise(eventDispatcher, place, rewards);

    /// <summary>First the chest itself is shown; when more of its contents comes later, it is open already.</summary>
    async Task OpenChest(bool autoMode, bool applyRewards, string title, string chestId, ItemData[] rewards, CancellationToken token)
    {
        if (rewards is [{ type: RewardTypeEnum.Chest } chest, ..])
        {
            rewards = rewards[1..];
            try
            {
                await view!.ApplyRewards(title, autoMode, applyRewards, [chest], token);
            }
            catch when (applyRewards)
            {
                userInventoryController.AddKeptItems(rewards); // The window was closed before the player could open the chest.
                throw;
            }
        }
        if (rewards.Length == 0) return;
        await openChestRewardPopupPresenter.LoadWindow(token);
        try
        {
            await openChestRewardPopupPresenter.ShowAndWait(chestId, autoMode, applyRewards, rewards, token);
        }
        finally
        {
            openChestRewardPopupPresenter.CloseWindow();
        }
    }

    readonly record struct FloatRewards(Vector2 WorldPos, ItemData[] Items);
}
