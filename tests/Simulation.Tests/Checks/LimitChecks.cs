using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using Vantra;

namespace QVX.Simulation;

/// <summary>What a player may do or buy only a limited number of times.</summary>
internal static class LimitChecks
{
    /// <summary>
    /// Also holds after midnight and after a restart of the back end: a client whose request has failed sends it again within half a
    /// minute.
    /// </summary>
    public static IEnumerable<string> FindWrongMissions(SimulationRun run) => run.World.Players
        .Where(player => !run.World.RunUntil(() => player.IsPaused || player.Do(static () => ShownMissions == StoredMissions), 35))
        .Select(static player => $"{player} is shown {player.Do(static () => ShownMissions)}, and has {player.Do(static () => StoredMissions)}");

    public static IEnumerable<string> FindExcessPurchases(SimulationRun run) =>
        from player in run.World.Players
        let shop = run.Ledger.Find(player)?.Player!.State.ShopState
        where shop is not null
        from bought in shop.LimitedPurchases.Concat(shop.PurchasedItems).CountBy(static name => name)
        let limit = TestContent.City.ShopOffers.First(offer => offer.Name == bought.Key.Split('@')[0]).Limit
        where limit > 0 && bought.Value > limit
        select $"{player} has bought {bought.Key} {bought.Value} times, and the limit is {limit}";

    /// <summary>What the missions may count has a cause in the <see cref="Ledger"/>.</summary>
    public static IEnumerable<string> FindExcessProgress(SimulationRun run) =>
        from player in run.World.Players
        let stored = run.Ledger.Find(player)
        where stored is not null
        from mission in stored.Player!.State.MissionsState.Missions
        let trigger = TestContent.Balance.Get<GameBalance>().Missions.First(known => known.Name == mission.MissionName).TriggerType
        let counted = stored.Record!.Counters.GetValueOrDefault(trigger) - stored.Record.MissionStarts.GetValueOrDefault(mission.MissionName!)
        where mission.Progress > counted
        select $"{player} has {mission.Progress} in {mission.MissionName}, of {counted}";

    private static string ShownMissions => string.Join(", ", Services.MissionsProcessor.Missions.Where(static mission => mission.IsValid).Select(static mission => (mission.Name, mission.Claimed)));

    private static string StoredMissions => string.Join(", ", Services.User.Game.PlayerState.MissionsState.Missions.Select(static mission => (mission.MissionName, mission.Claimed)));
}
