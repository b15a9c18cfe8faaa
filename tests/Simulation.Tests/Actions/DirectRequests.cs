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

/// <summary>Requests that pages rarely send, and some that only a modified client would.</summary>
internal static class DirectRequests
{
    public static readonly ActionType[] Actions = [new("sends rare requests", 1, SendRareRequests), new("sends forbidden requests", 1, SendForbiddenRequests)];

    private static async Task<bool?> SendRareRequests(PlayerAction action)
    {
        var (server, calls, player) = (Services.Server, Services.Server.MethodExecutor, Services.User.Game);
        await calls.FetchState(player.PlayerId, []);
        await calls.FetchItems();
        await calls.GetGcpAccessToken();
        await calls.GetShopBundleByExternalId(player.PlayerId, "no bundle");
        await calls.VerifyOrvaneAccount(player.PlayerId, "ann@example.org");
        if (!player.OrvaneAccount.IsVerified) await calls.LogoutOrvaneAccount(player.PlayerId); // there is no account to sign out of
        await server.GetLeaderboardRank(player.PlayerId, action.Pick(LeaderboardNames.LeaderboardsConfig).Name, server.RunningSeason);
        var car = action.Pick(player.Cars);
        return (await server.GetCarState(player.PlayerId, car.Id)).CarStateObject?.Id == car.Id;
    }

    /// <summary>Acts as a modified client, which ignores the game's rules. The server must grant nothing; the ledger would notice it.</summary>
    private static async Task<bool?> SendForbiddenRequests(PlayerAction action)
    {
        var (calls, user, player) = (Services.Server.MethodExecutor, Services.User, Services.User.Game.PlayerId);
        var mission = action.Pick(Services.Balance.Missions);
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
        // All at once, as the player may sign in to another profile in the meantime.
        await Task.WhenAll(commands.Select(command => user.Journal!.RemoteClient.Execute(user.CreateEnvelop(command))));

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
        foreach (var request in requests) await request().TryExecute();
        return false;
    }
}
