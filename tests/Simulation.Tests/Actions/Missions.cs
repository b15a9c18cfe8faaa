/*
 * Claims one reward per action, either for a daily step whose points are reached or for a finished
 * mission. The expected gift is added to the action's transactions before the claim is made, and
 * the result is read after the answers have arrived.
 */
using QVX.UI;

namespace QVX.Simulation;

internal static class Missions
{
    public static readonly ActionType[] Actions = [new("claims a reward", 4, Claim)];

    private static async Task<bool?> Claim(PlayerAction action)
    {
        var missions = Services.MissionsProcessor;
        var state = Services.User.Game.PlayerState.MissionsState;
        var points = Services.User.Game.Inventory.GetAmount(Services.Balance.ItemMapping.DailyActivityCurrencyItem);
        // With 50 points, unclaimed steps that require 20 and 50 qualify, and one that requires 60
        // does not.
        var steps = Array.FindAll(Services.Balance.DailyMissionsRewards, step => step.CurrencyRequired <= points && !state.ClaimedDailyRewards.Contains(step.Name));
        var done = missions.Missions.Where(static mission => mission is { IsValid: true, Claimed: false, Progress.IsDone: true }).ToArray();
        if (steps is [] && done is []) return false;
        if (action.Random.Next(2) == 0) Services.User.SelectCar(Services.User.Game.CurrentCar?.Id); // the claim has to wait behind this call

        bool isClaimed;
        // One of the lists has entries here, so neither branch picks from an empty one. If both
        // have, chance decides.
        if (done is [] || steps is not [] && action.Random.Next(2) == 0)
        {
            var step = action.Pick(steps);
            action.Transactions.Add(Transaction.Gift(step.Name, step.Reward));
            isClaimed = missions.TryClaimDailyReward(step);
        }
        else
        {
            var mission = action.Pick(done);
            action.Transactions.Add(Transaction.Gift(mission.Name, [.. mission.Reward, mission.ProgressReward]));
            isClaimed = missions.TryClaimReward(mission);
        }
        await action.WaitForAnswers();
        // Null leaves the outcome open: the claim was accepted locally, but faults may have kept
        // it from arriving.
        return isClaimed && action.HasFaults ? null : isClaimed; // a claim that does not arrive is rolled back
    }
}
