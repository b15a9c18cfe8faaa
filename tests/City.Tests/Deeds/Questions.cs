/*
 * Sends calls that the other deeds hardly need, so that they occur in an evening too. Ask makes
 * harmless queries and checks the last answer, while Reach names things that belong to others or
 * do not exist. Both await their calls one by one, and an exception from any of them ends the
 * deed.
 */
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Leaderboard;
using YK.Auth.Core;

namespace QVX.Evenings;

/// <summary>What his pages ask seldom, and what they never would.</summary>
internal static class Questions
{
    public static readonly Choice[] Choices = [new("asks about this and that", 1, Ask), new("wants what others have", 1, Reach)];

    private static async Task<bool?> Ask(Deed deed)
    {
        var (server, calls, player) = (Services.Server, Services.Server.MethodExecutor, Services.User.Game);
        await calls.FetchState(player.PlayerId, []);
        await calls.FetchItems();
        await calls.GetGcpAccessToken();
        await calls.GetShopBundleByExternalId(player.PlayerId, "no bundle");
        await calls.VerifyOrvaneAccount(player.PlayerId, "ann@example.org");
        await server.GetLeaderboardRank(player.PlayerId, deed.Pick(LeaderboardNames.LeaderboardsConfig).Name, server.RunningSeason);
        var car = deed.Pick(player.Cars);
        // Only this answer is checked: it must carry the very car that was asked for. The others
        // merely have to return.
        return (await server.GetCarState(player.PlayerId, car.Id)).CarStateObject?.Id == car.Id;
    }

    /// <summary>A game that was tampered with. Nobody gives him anything, or the ledger would see it.</summary>
    private static async Task<bool?> Reach(Deed deed)
    {
        var (calls, player) = (Services.Server.MethodExecutor, Services.User.Game.PlayerId);
        // Stored as functions, so nothing is sent until the loop below calls them in this order.
        Func<Task>[] wishes =
        [
            () => calls.KickFromClub("somebody", player),
            () => calls.InstallNftWorkshop(player, "somebody's", "workshop"),
            () => calls.EraseNftWorkshop(player, "somebody's", "somebody"),
            () => calls.ForgetSocial(new() { ProviderType = AuthProviderType.Google, Identifier = "somebody" }),
            () => calls.ValidateRace(player, RaceMode.Trial, new()),
            () => calls.GetRaceDetails("somebody's key"),
            () => Services.Server.CallOffRace("somebody's"),
        ];
        foreach (var wish in wishes) await wish();
        // False even when every call returned, for none of these wishes counts as a deed done.
        return false;
    }
}
