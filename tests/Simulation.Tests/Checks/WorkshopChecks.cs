/*
 * Checks that the cars' workshop jobs, the bays they occupy and the back end's record of them
 * agree. Each of the three public checks gives FindLasting a function that reads one player's
 * current state and returns a text per violation; FindLasting calls it again while the world runs
 * on, so it must read afresh each time. The checks are lazy: nothing runs until the result is
 * enumerated.
 */
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using SharedClient;

namespace QVX.Simulation;

internal static class WorkshopChecks
{
    /// <summary>
    /// A car with one job and no bay is reported because 1 differs from 0; one with two jobs in two
    /// bays matches, but is reported for having more than one job.
    /// </summary>
    public static IEnumerable<string> Count(SimulationRun run) => FindLasting(run, static player => player.Do(static () =>
    {
        var now = Services.GetTime();
        var bays = TimersSkipHelper.GetAllWorkshopSlots().Where(slot => slot.IsHold(now)).ToArray();
        // The array is filled inside Do, as Services belongs to this player's game only while Do
        // runs.
        return Services.User.Game.Cars.Select(car => (
                car.State.Balance.AssetName, Jobs: Enum.GetValues<WorkshopSlotType>().Count(type => car.State.GetJobEnd(type) > now), Bays: bays.Count(bay => bay.HolderId == car.Id)))
            .Where(static car => car.Jobs != car.Bays || car.Jobs > 1).Select(static car => $"{car.AssetName} has {car.Jobs} jobs and is in {car.Bays} bays").ToArray();
    }));

    /// <summary>Compares the client's view of the bays with the back end's. The client's clock may be behind, so that a job ends later there.</summary>
    public static IEnumerable<string> Compare(SimulationRun run) => FindLasting(run, player =>
    {
        // The client's slots are tested against the back end's time, so a hold that has run out
        // counts as no bay even if the client's slower clock still shows it.
        var now = run.World.Core.Now;
        var shown = player.Do(() => Services.User.Game.Cars.Select(car => (car.Id, car.State.Balance.AssetName, Place: Describe(TimersSkipHelper.GetCarHeldSlot(car.Id) is { } slot && slot.IsHold(now) ? slot : null))).ToArray());
        return run.World.Core.RunForPlayer(player.Id, new CallContext(), request => shown.Select(car => (car.AssetName, car.Place, Truth: Describe(new WorkshopJobs(request).Find(car.Id)?.Slot))).ToArray())
            .Where(static car => car.Place != car.Truth).Select(static car => $"{car.AssetName} is in {car.Truth}, and the client shows it in {car.Place}");
    });

    /// <summary>
    /// A paused player yields no violations.
    /// </summary>
    public static IEnumerable<string> FindUndone(SimulationRun run) => FindLasting(run, static player => player.IsPaused ? [] : player.Do(static () => Services.User.Game.Cars.Select(static car => car.State)
        .Where(static car => Enum.GetValues<WorkshopSlotType>().All(type => car.GetJobEnd(type) <= Services.GetTime()))
        .Where(static car => car.UpgradesState.IsInstalling() || car.DurabilityState is { MaintenanceType: not MaintenanceType.None } or { RefreshableDurabilityPercentage: > 0 })
        .Select(static car => $"{car.Balance.AssetName} has no running job, but one that never took effect").ToArray()));

    /// <summary>
    /// Compare matches these texts, so hold times count as equal when hour, minute and second
    /// agree.
    /// </summary>
    private static string Describe(WorkshopSlot? slot) => slot is null ? "no bay" : $"{slot.WorkshopType} {slot.SlotId} until {slot.HoldUntil:HH:mm:ss}";

    /// <summary>Returns only what lasts, as an event may still be on its way, or the sign-in after a restart of the server.</summary>
    private static IEnumerable<string> FindLasting(SimulationRun run, Func<Player, IEnumerable<string>> findViolations)
    {
        foreach (var player in run.World.Players)
            if (!run.World.WaitForEvent(() => !findViolations(player).Any()))
                foreach (var violation in findViolations(player)) yield return $"{player}'s {violation}";
    }
}
