/*
 * Shows chest rewards one by one through the shared Show and awaits the given delegate after each.
 * Items aren't merged, so two entries for the same chest are two pictures.
 */
using Engine;
using Halden.Cards.Chests;
using Halden.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Cards.RewardWindow;

/// <summary>Closed chests, one after the other.</summary>
public sealed class RewardsChestView : RewardsPictureView
{
    [ZInject] readonly ChestsService chestsService = null!;

    /// <param name="getWaitButton">Ends when the player has taken what is shown.</param>
    public async Task ApplyChests(
        IEnumerable<ItemData> rewards, Func<CancellationToken, Task> getWaitButton, CancellationToken token)
    {
        foreach (var chest in rewards)
        {
            // An unknown chest is logged and skipped without a wait.
            if (chestsService.GetChest(chest.item ?? "") == null)
            {
                EngineConsole.LogError($"Failed to show chest reward: Chest '{chest.item}' not found");
                continue;
            }
            Show(chest);
            await getWaitButton(token);
        }
    }
}
