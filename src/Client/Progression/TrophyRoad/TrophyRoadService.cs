/*
 * Keeps the road as leagues with their rewards, and marks which rewards are taken. LoadService
 * builds it from the game dictionary, while the server's sync command replaces the claimed ids;
 * either may come first. Views read the result through GetSteps, and ClaimReward asks the server
 * before it marks a step.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Net;
using Quillfen.Stratum.Logging;
using static Halden.Progression.TrophyRoad.PvpRoadStepData;

namespace Halden.Progression.TrophyRoad;

/// <summary>The trophy road, and what of it the player has claimed.</summary>
public sealed class TrophyRoadService : IService, IInitializable, IDisposable
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    readonly OrderedDictionary<string, PvpRoadLeagueInfoModel> steps = [];
    readonly Dictionary<CardId, RequirementData[]> cardReqs = [];
    /// <summary>
    /// Kept apart from the steps, so that a sync arriving before LoadService still counts when
    /// AddStep creates them.
    /// </summary>
    HashSet<string> takenRewards = [];

    public void Initialize() => commandServer.RegisterHandler<OnSyncTrophyRoadCommand>(OnSyncTrophyRoadCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncTrophyRoadCommand>(OnSyncTrophyRoadCommand);

    public async Task LoadService(CancellationToken token)
    {
        var dictionary = await gameDictionaryFactory.SpawnAsync<string, PvpRoadStepData>("trophy_road", token);
        // Cleared only after the new data has arrived, so the old road stays readable during the
        // wait.
        cardReqs.Clear();
        steps.Clear();
        // The order here becomes the order of GetSteps: a league takes its place with its first
        // step.
        foreach (var (stepId, step) in dictionary.Data.OrderBy(entry => entry.Value!.order)) AddStep(stepId, step!);
    }

    public IEnumerable<PvpRoadLeagueInfoModel> GetSteps() => steps.Values;

    /// <summary>
    /// Also false when the league or the step is unknown.
    /// </summary>
    public bool IsRewardClaimed(string leagueId, string stepId) =>
        steps.TryGetValue(leagueId, out var league) && league.Rewards.TryGetValue(stepId, out var step) && step.Taken;

    /// <summary>True when the server has granted it. The reward comes as a batch of its own, before the answer.</summary>
    public async Task<bool> ClaimReward(string leagueId, string stepId, CancellationToken token)
    {
        if (!steps.TryGetValue(leagueId, out var league))
        {
            EngineConsole.LogWarning($"Failed to claim reward: League '{leagueId}' not found");
            return false;
        }
        if (!league.Rewards.TryGetValue(stepId, out var step))
        {
            EngineConsole.LogWarning($"Failed to claim reward: Step '{stepId}' of league '{leagueId}' not found");
            return false;
        }
        if (!await commandServer.SendCommandWithTransaction(new TrophyRoadClaimReward { stepId = stepId }, token)) return false;
        // Marked only after the server's consent, and at once, so that views needn't wait for the
        // next sync.
        step.Taken = true;
        return true;
    }

    /// <summary>What opens the card on the road.</summary>
    public RequirementData[] GetCardRequirements(CardId cardId) => cardReqs.GetValueOrDefault(cardId) ?? [];

    void AddStep(string stepId, PvpRoadStepData step)
    {
        // A league is created by whichever of its entries comes first, so a claim step may precede
        // the entry that sets its base info.
        if (!steps.TryGetValue(step.leagueId, out var league))
        {
            league = new(step.leagueId);
            steps.Add(step.leagueId, league);
        }
        ItemData[] items = [.. step.GetRewards()];
        // The first step to unlock a card keeps it; a later one is only logged.
        foreach (var item in items.Where(item => item.type == RewardTypeEnum.CardUnlock))
            if (!cardReqs.TryAdd(new(item.item), step.reqs)) EngineConsole.LogError($"Duplicate trophy road card '{item.item}' unlock for step '{stepId}'");

        // It is 0 without a MaxRating requirement, while two of them throw and end the load.
        int reqExp = step.RequiredRating;
        if (step.stepType == StepTypeEnum.League) league.SetBaseInfo(step.preview, reqExp, items);
        else if (step.stepType == StepTypeEnum.Step) league.AddStep(stepId, new(reqExp, takenRewards.Contains(stepId), items));
        else throw new ArgumentOutOfRangeException(nameof(step.stepType), step.stepType, "Unknown step type");
    }

    void OnSyncTrophyRoadCommand(OnSyncTrophyRoadCommand command)
    {
        takenRewards = [.. command.claimedStepIds];
        // Works both ways: a step missing from the list goes back to not taken.
        foreach (var league in steps.Values)
            foreach (var (stepId, step) in league.Rewards) step.Taken = takenRewards.Contains(stepId);
    }
}
