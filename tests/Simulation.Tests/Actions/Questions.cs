/*
 * Sends the back end requests that the other actions leave out. One action asks rare but proper
 * questions and checks the last answer; the other sends commands and calls that name other
 * people's things or claim too much, and reports false whatever comes back. Neither adds a
 * transaction, so what they might bring is not announced to the ledger.
 */
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Leaderboard;
using YK.Auth.Core;

namespace QVX.Simulation;

/// <summary>What his pages ask seldom, and what they never would.</summary>
internal static class Questions
{
    public static readonly Choice[] Choices = [new("asks about this and that", 1, SendRareRequests), new("wants what others have", 1, SendForbiddenRequests)];

    /// <summary>
    /// The answers before the last are dropped, but an exception from one of them ends the action,
    /// as nothing here catches it.
    /// </summary>
    private static async Task<bool?> SendRareRequests(Deed action)
    {
        var (server, calls, player) = (Services.Server, Services.Server.MethodExecutor, Services.User.Game);
        await calls.FetchState(player.PlayerId, []);
        await calls.FetchItems();
        await calls.GetGcpAccessToken();
        await calls.GetShopBundleByExternalId(player.PlayerId, "no bundle");
        await calls.VerifyOrvaneAccount(player.PlayerId, "ann@example.org");
        if (!player.OrvaneAccount.IsVerified) await calls.LogoutOrvaneAccount(player.PlayerId); // he has none to leave
        await server.GetLeaderboardRank(player.PlayerId, action.Pick(LeaderboardNames.LeaderboardsConfig).Name, server.RunningSeason);
        var car = action.Pick(player.Cars);
        // A missing car state gives null, which equals no id and so returns false.
        return (await server.GetCarState(player.PlayerId, car.Id)).CarStateObject?.Id == car.Id;
    }

    /// <summary>A game that was tampered with asks no rules of its own. Nobody gives him anything, or the ledger would see it.</summary>
    private static async Task<bool?> SendForbiddenRequests(Deed action)
    {
        // Taken once at the start, so that the envelopes and the player's id belong to the same
        // profile even if another one signs in during the waits.
        var (calls, user, player) = (Services.Server.MethodExecutor, Services.User, Services.User.Game.PlayerId);
        var mission = action.Pick(Services.Balance.Missions);
        // These go straight to the journal's remote client instead of through Execute, which the
        // other actions use. The progress goes far beyond the target: a mission that needs 5 is
        // reported with 1005.
        IAggregateCommand<GameAggregate>[] commands =
        [
            new GrantUnlockCommand(action.Pick(Services.Balance.RaceModes).UnlockRequired),
            new IncrementLimitedPurchaseCommand("shop_featured_smoke"),
            new UpdateMissionProgressCommand(mission.Name, mission.TargetAmount + 1000),
            new ClaimMissionRewardCommand(mission.Name + "x"),
            new ClaimDailyRewardCommand("daily_step_6"),
            new PlayerSelectCarCommand("somebody's"),
            new NotificationReadCommand("somebody's"),
        ];
        // All at once: he may sign in as somebody else meanwhile.
        await Task.WhenAll(commands.Select(command => user.Journal!.RemoteClient.Execute(user.CreateEnvelop(command))));

        // Functions rather than running tasks, so that each request starts only when the loop
        // below reaches it.
        Func<Task>[] requests =
        [
            () => calls.KickFromClub("somebody", player),
            () => calls.InstallNftWorkshop(player, "somebody's", "workshop"),
            () => calls.EraseNftWorkshop(player, "somebody's", "somebody"),
            () => calls.DeleteChat(player, "TORQ"),
            () => calls.ForgetSocial(new() { ProviderType = AuthProviderType.Google, Identifier = "somebody" }),
            () => calls.ValidateRace(player, RaceMode.PvP, new()),
            () => calls.GetRaceDetails("somebody's key"),
            () => Services.Server.CallOffRace("somebody's"),
        ];
        // TryExecute hands a failure back as part of its answer, which is ignored here, so a
        // refused request does not keep the next from being sent.
        foreach (var request in requests) await request().TryExecute();
        return false;
    }
}
