using QVX.Cloud.Shared.Calls;
using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Calls.Race;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Remote.Calls.Auth;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Calls;
using Server.Data.Orvane;
using Server.Remote.Calls;
using Server.Remote.Calls.RaceValidation;
using Server.Remote.Calls.YK.Services;
using YK.Auth.Core;

namespace QVX.Cloud.Shared.Remote;

/// <summary>Creates the record of each call and sends it on behalf of the right player.</summary>
public partial class RemoteMethodExecutor(IMethodProvider methodProvider) : IMethodExecutor
{
    private const string NoPlayer = "";

    public virtual bool IsLocal => false;

    public Task<FetchItemsCallResult> FetchItems() => Ask(NoPlayer, new FetchItemsCall());

    public Task<FetchStateCallResult> FetchState(string playerId, string[] balanceUrls) => Ask(playerId, new FetchStateCall(balanceUrls));

    public Task<FetchCarStateCallResult> FetchCarState(string playerId, string carObjectId) => Ask(playerId, new FetchCarStateCall(carObjectId));

    public Task<GetRacePlayersDetailsCallResult> GetRaceDetails(string serverKey) => Ask(NoPlayer, new GetRacePlayerDetailsCall(serverKey));

    public Task<GetPlayerIdCallResult> GetPlayerId(string playerInternalId) => Ask(playerInternalId, new GetPlayerIdCall(playerInternalId));

    public Task<StartMatchMakingCallResult> StartMatchMaking(PlayerRaceDetails playerRaceDetails, string mode, bool isBotRace, long searchNumber = 0) =>
        Ask(playerRaceDetails.PlayerId, new StartMatchMakingCall(playerRaceDetails, mode, isBotRace, searchNumber));

    public Task<StopMatchMakingCallResult> StopMatchMaking(string playerId, bool isSearching, long searchNumber) =>
        Ask(playerId, new StopMatchMakingCall(isSearching, searchNumber));

    public Task<GetLeaderboardCallResult> GetLeaderboard(string playerId, string leaderboardName, int seasonNumber) =>
        Ask(playerId, new GetLeaderboardCall(leaderboardName, seasonNumber));

    public Task<GetLeaderboardNextSeasonStartCallResult> GetLeaderboardNextSeasonSchedule(string playerId) =>
        Ask(playerId, new GetLeaderboardNextSeasonStartCall());

    public Task<GetLeaderboardRankCallResult> GetLeaderboardCurrentRank(string playerId, string leaderboardName, int seasonNumber) =>
        Ask(playerId, new GetLeaderboardRankCall(leaderboardName, seasonNumber));

    public Task<GetLeaderboardRewardsCallResult> GetLeaderboardReward(string playerId, string leaderboardName) =>
        Ask(playerId, new GetLeaderboardRewardsCall(leaderboardName));

    public Task<StartLocalRaceCallResult> StartLocalRace(RaceDetails raceDetails) =>
        raceDetails.Players is [{ } player]
            ? Ask(player.PlayerId, new StartLocalRaceCall(raceDetails))
            : throw new ArgumentException("Incorrect number of player details to start local race");

    public Task<ApplyLocalRaceResultCallResult> ApplyLocalRaceResult(RaceResult raceResult) =>
        raceResult.PlayerDetails is [{ } player]
            ? Ask(player.PlayerId, new ApplyLocalRaceResultCall(raceResult))
            : throw new ArgumentException("Incorrect number of player details to apply local race result");

    public Task<LocalUserId?> Auth(string playerId, UserIdentifier identifier) => Ask(playerId, new AuthCall(identifier));

    public Task<LocalUserId?> ForgetSocial(UserIdentifier identifier) => Ask(NoPlayer, new ForgetSocialCall(identifier));

    public Task<GetVersionCallResult> GetVersion(string playerId) => Ask(playerId, new GetVersionCall());

    public Task<OrvaneAccount> SyncOrvaneAccount(string playerId) => Ask(playerId, new SyncOrvaneAccountCall());

    public Task<VerifyOrvaneAccountCallResult> VerifyOrvaneAccount(string playerId, string email) =>
        Ask(playerId, new VerifyOrvaneAccountCall(email));

    public Task<CodeChallengeOrvaneAccountCallResult> CodeChallengeOrvaneAccount(string playerId) =>
        Ask(playerId, new CodeChallengeOrvaneAccountCall());

    public Task<VerifyCodeAuthOrvaneAccountCallResult> VerifyCodeAuthOrvaneAccount(string playerId, string authCode) =>
        Ask(playerId, new VerifyCodeAuthOrvaneAccountCall(authCode));

    public Task<LogoutOrvaneAccountCallResult> LogoutOrvaneAccount(string playerId) => Ask(playerId, new LogoutOrvaneAccountCall());

    public Task<GetOrvaneItemsMetadataCallResult> GetOrvaneItemsMetadata(string playerId) => Ask(playerId, new GetOrvaneItemsMetadataCall());

    public Task<ConnectYkServicesCallResult> ConnectToYkServices(string playerId) =>
        Ask(playerId, new ConnectYkServicesCall { ClientId = playerId });

    public Task<EmptyCallResult> SendMessage(string playerId, string chatRoomId, string text, DateTime sentAt) =>
        Ask(playerId, new SendMessageToChatCall { PlayerId = playerId, ChatRoomId = chatRoomId, MessageText = text, SentAt = sentAt });

    public Task<EmptyCallResult> JoinChat(string playerId, string chatRoomId) =>
        Ask(playerId, new JoinChatCall { PlayerId = playerId, ChatRoomId = chatRoomId });

    public Task<EmptyCallResult> LeaveChat(string playerId, string chatRoomId) =>
        Ask(playerId, new LeaveChatCall { PlayerId = playerId, ChatRoomId = chatRoomId });

    public Task<GetChatMessagesCallResult> GetChatMessages(string playerId, string chatRoomId) =>
        Ask(playerId, new GetChatMessagesCall { ChatRoomId = chatRoomId });

    public Task<EmptyCallResult> DeleteChat(string playerId, string chatRoomId) => Ask(playerId, new DeleteChatCall { ChatRoomId = chatRoomId });

    public Task<GetPlayersCacheableDataCallResult> GetPlayersCacheableData(string playerId, string[] otherPlayersIds) =>
        Ask(playerId, new GetPlayersCacheableDataCall { PlayersIds = otherPlayersIds });

    public Task<GetPlayerInventoryCallResult> GetPlayerInventory(string playerId) => Ask(playerId, new GetPlayerInventoryCall());

    public Task<GetShopCallResult> GetShop(string playerId, string shopName) => Ask(playerId, new GetShopCall(shopName));

    public Task<GetShopCallResult> GetDailyDealsShop(string playerId, string shopName) => Ask(playerId, new GetDailyShopCall(shopName));

    public Task<GetShopCallResult> RefreshDailyDealsShop(string playerId, string shopName, decimal? price) => Ask(playerId, new RefreshDailyShopCall(shopName, price));

    public Task<FinalizeOrderResult> CreateShopOrder(string playerId, OrvaneShopOrder shopOrder) =>
        Ask(playerId, new CreateShopOrderCall(shopOrder));

    public Task<GetServerTimeCallResult> GetServerTimeUtc() => Ask(NoPlayer, new GetServerTimeCall());

    public Task<GetShopBundleByIdResponse> GetShopBundleById(string playerId, string bundleId) => Ask(playerId, new GetShopBundleByIdCall(bundleId));

    public Task<GetShopBundleByIdResponse> GetShopBundleByExternalId(string playerId, string bundleExternalId) =>
        Ask(playerId, new GetShopBundleByExternalIdCall(bundleExternalId));

    public Task<GetShopDropTableByIdResponse> GetShopDropTableById(string playerId, string dropTableId) =>
        Ask(playerId, new GetShopDropTableByIdCall(dropTableId));

    public Task<FetchPlayerMissionsCallResult> FetchPlayerMissions(string playerId) => Ask(playerId, new FetchPlayerMissionsCall());

    public Task<GetGcpAccessTokenCallResult> GetGcpAccessToken() => Ask(NoPlayer, new GetGcpAccessTokenCall());

    public Task<GetAvailableCarIconsCallResult> GetAvailableCarIcons(string playerId, string carObjectId) =>
        Ask(NoPlayer, new GetAvailableCarIconsCall { CarObjectId = carObjectId });

    /// <summary>Like <see cref="GetAvailableCarIcons"/>, but on behalf of the player.</summary>
    public Task<GetAvailableCarIconsCallResult> GetGetAvailableCarIcons(string playerId, string carObjectId) =>
        Ask(playerId, new GetAvailableCarIconsCall { CarObjectId = carObjectId });

    public Task<ValidateRaceCallResult> ValidateRace(string playerId, RaceMode mode, RaceValidationDetails details) =>
        Ask(playerId, new ValidateRaceCall { RaceMode = mode, Details = details });

    public Task<TResult> Ask<TResult>(string? playerId, ICall<TResult> call)
    {
        playerId ??= NoPlayer;
        var method = call switch
        {
            IAuthCall => methodProvider.GetAuthMethod(playerId),
            IServicesCall => methodProvider.GetYkServicesMethod(playerId),
            _ => methodProvider.GetServerMethod(playerId),
        };
        return method.Call<ICall<TResult>, TResult>(call);
    }
}
