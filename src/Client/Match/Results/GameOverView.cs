using System.Numerics;
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Results;

/// <summary>What the ends of all matches share: a row of small rewards and the way out.</summary>
public abstract class GameOverView : BaseView
{
    const float labelShowTime = .15f, rewardShowTime = .3f, progressMoveTime = .5f, spacing = 24, room = 952;

    protected readonly Stack miniRewardsContainer = Row(spacing), miniRewardsLabel = Titled(Heading("results_rewards", 44));
    protected readonly KitButton leaveGameButton = new(Tone.Yellow, "general_btn_continue", 68) { Glows = true, Cut = 32 };
    /// <summary>The first reward moves the first of these to the second's place. Null in a view that has room for rewards.</summary>
    protected RectTransform? progressContainer, resultsWithRewardPoint;
    readonly List<MiniRewardView> rewardViews = [];

    /// <summary>With the place of the button.</summary>
    public event Action<Vector2>? onLeaveGame;

    public override Button? EscapeButton => leaveGameButton;
    public override Button? EnterButton => leaveGameButton;

    /// <param name="playerNexusState">How much the player's own nexus has suffered, from 0 to 3.</param>
    public abstract Task ApplyGameResult(GameResultEnum result, int playerNexusState, int enemyNexusState, CancellationToken token);

    public void TriggerLeaveGame() => onLeaveGame?.Invoke(leaveGameButton.Rect.Position);

    /// <summary>Shows a reward in one of the row's places, which is made if it is missing.</summary>
    public Task AddMiniRewardIcon(ItemData[] items, int index, bool isReel, CancellationToken token)
    {
        if (index >= rewardViews.Count) SetRewardsNum(index + 1);
        return AddMiniRewardIcon(rewardViews[index], items, isReel, token);
    }

    public Task AddMiniRewardIcon(ItemData[] items, bool isReel, CancellationToken token) => AddMiniRewardIcon(items, rewardViews.Count, isReel, token);

    public void ResetRewardIcons()
    {
        miniRewardsContainer.Object.Active = false;
        miniRewardsLabel.Object.GetOrAddComponent<Group>().Alpha = 0;
        SetRewardsNum(0);
    }

    public void SetRewardsNum(int count)
    {
        foreach (var view in rewardViews.Skip(count)) view.Object.Destroy();
        if (count < rewardViews.Count) rewardViews.RemoveRange(count, rewardViews.Count - count);
        while (rewardViews.Count < count)
        {
            var view = new MiniRewardView();
            miniRewardsContainer.With(view);
            rewardViews.Add(view);
        }
        // The row shrinks when its rewards need more than the room.
        miniRewardsContainer.Rect.Scale = new(Math.Min(1, room / (count * (MiniRewardView.Width + spacing) - spacing + 1)));
    }

    protected override void Enabled() => leaveGameButton.Clicked += TriggerLeaveGame;
    protected override void Disabled() => leaveGameButton.Clicked -= TriggerLeaveGame;

    async Task AddMiniRewardIcon(MiniRewardView view, ItemData[] items, bool isReel, CancellationToken token)
    {
        bool isFirst = !rewardViews.Any(view => view.IsValid);
        if (isFirst)
        {
            await miniRewardsLabel.Object.Get<Group>()!.FadeTo(1, labelShowTime).ToFrameTask(token);
            miniRewardsContainer.Object.Active = true;
            MakeRoom();
        }
        var group = (isFirst ? miniRewardsContainer.Object : view.Object).Add(new Group { Alpha = 0 });
        await Task.WhenAll(group.DoFadeWithDestroy(1, rewardShowTime).ToFrameTask(token), view.ApplyReward(items, isReel, token));
    }

    void MakeRoom()
    {
        if (progressContainer is not { } progress || resultsWithRewardPoint is not { } point) return;
        var way = progress.ToLocal(point.Position) - progress.ToLocal(progress.Position);
        progress.MoveTo(progress.AnchoredPosition + way, progressMoveTime).Ease(Ease.OutCirc);
    }
}
