/*
 * Checks that each car with a running job holds exactly one workshop bay and each idle car none,
 * and reports the cars for which this still fails after the town has run for a while.
 */
using Q2X;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Workshop;
using SharedClient;

namespace QVX.Evenings;

internal static class Bays
{
    private sealed record Place(string Car, int Jobs, int Bays);

    public static IEnumerable<string> Count(Evening evening)
    {
        foreach (var player in evening.Town.Players)
            if (!evening.Town.RunUntil(() => Look(player).All(IsRight), 3))
                foreach (var place in Look(player).Where(static place => !IsRight(place))) yield return $"{player}'s {place.Car} has {place.Jobs} jobs and stands in {place.Bays} bays";
    }

    /// <summary>
    /// The two counts must agree and stay at one: a job without a bay fails, and so do two jobs in
    /// two bays.
    /// </summary>
    private static bool IsRight(Place place) => place is { Jobs: 0, Bays: 0 } or { Jobs: 1, Bays: 1 };

    private static Place[] Look(Player player) => player.Do(static () =>
    {
        // Taken once, so that jobs and bays are judged at the same moment.
        var now = Services.GetTime();
        var bays = TimersSkipHelper.GetAllWorkshopSlots().Where(slot => slot.IsHold(now)).ToArray();
        return Services.User.Game.Cars.Select(car => new Place(
            car.State.Balance.AssetName, Enum.GetValues<WorkshopSlotType>().Count(type => car.State.GetJobEnd(type) > now), bays.Count(bay => bay.HolderId == car.Id))).ToArray();
    });
}
