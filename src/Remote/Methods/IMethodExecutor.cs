using QVX.Cloud.Shared.Calls;
using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Calls.Race;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Data.Club.Call;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Remote.Calls.Auth;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Calls;
using Server.Data.Orvane;
using Server.Remote.Calls;
using Server.Remote.Calls.RaceValidation;
using Server.Remote.Calls.YK.Services;
using YK.Auth.Core;

namespace QVX.Cloud.Shared.Remote;

/// <summary>Makes all calls to the back end, one at a time and in order.</summary>
public interface IMethodExecutor : IClubMethodExecutor, IWorkshopMethodExecutor
{
    /// <summary>Whether the back end runs inside the game.</summary>
    bool IsLocal { get; }

    /// <summary>Makes any call. The methods below exist only because other code refers to their names.</summary>
    /// <param name="playerId">The calling player; null for none.</param>
    Task<TResult> Ask<TResult>(string? playerId, ICall<TResult> call);

    Task<FetchItemsCallResult> FetchItems();
    Task<FetchStateCallResult> FetchState(string playerId, string[] balanceUrls);
    Task<FetchCarStateCallResult> FetchCarState(string playerId, string carObjectId);
    Task<GetRacePlayersDetailsCallResult> GetRaceDetails(string serverKey);
    Task<GetPlayerIdCallResult> GetPlayerId(string playerInternalId);

    /// <summary>Starts a search for an opponent. Its result is sent as an event.</summary>
    Task<StartMatchMakingCallResult> StartMatchMaking(PlayerRaceDetails playerRaceDetails, string mode, bool isBotRace, long searchNumber = 0);

    Task<StopMatchMakingCallResult> StopMatchMaking(string playerId, bool isSearching = false, long searchNumber = 0);
    Task<GetLeaderboardCallResult> GetLeaderboard(string playerId, string leaderboardName, int seasonNumber);
    Task<GetLeaderboardNextSeasonStartCallResult> GetLeaderboardNextSeasonSchedule(string playerId);
    Task<GetLeaderboardRankCallResult> GetLeaderboardCurrentRank(string playerId, string leaderboardName, int seasonNumber);
    Task<GetLeaderboardRewardsCallResult> GetLeaderboardReward(string playerId, string leaderboardName);

    /// <param name="raceDetails">Must name exactly one player.</param>
    Task<StartLocalRaceCallResult> StartLocalRace(RaceDetails raceDetails);

    /// <inheritdoc cref="StartLocalRace"/>
    Task<ApplyLocalRaceResultCallResult> ApplyLocalRaceResult(RaceResult raceResult);

    /// <param name="playerId">The internal id, unlike in all other methods.</param>
    /// <returns>Null if there is no such user.</returns>
    Task<LocalUserId?> Auth(string playerId, UserIdentifier identifier);

    /// <inheritdoc cref="Auth"/>
    Task<LocalUserId?> ForgetSocial(UserIdentifier identifier);

    Task<GetVersionCallResult> GetVersion(string playerId);
    Task<OrvaneAccount> SyncOrvaneAccount(string playerId);
    Task<VerifyOrvaneAccountCallResult> VerifyOrvaneAccount(string playerId, string email);
    Task<CodeChallengeOrvaneAccountCallResult> CodeChallengeOrvaneAccount(string playerId);
    Task<VerifyCodeAuthOrvaneAccountCallResult> VerifyCodeAuthOrvaneAccount(string playerId, string authCode);
    Task<LogoutOrvaneAccountCallResult> LogoutOrvaneAccount(string playerId);
    Task<GetOrvaneItemsMetadataCallResult> GetOrvaneItemsMetadata(string playerId);
    Task<ConnectYkServicesCallResult> ConnectToYkServices(string playerId);
    Task<EmptyCallResult> SendMessage(string playerId, string chatRoomId, string text, DateTime sentAt);
    Task<EmptyCallResult> JoinChat(string playerId, string chatRoomId);
    Task<EmptyCallResult> LeaveChat(string playerId, string chatRoomId);
    Task<GetChatMessagesCallResult> GetChatMessages(string playerId, string chatRoomId);
    Task<EmptyCallResult> DeleteChat(string playerId, string chatRoomId);
    Task<GetPlayersCacheableDataCallResult> GetPlayersCacheableData(string playerId, string[] otherPlayersIds);
    Task<GetPlayerInventoryCallResult> GetPlayerInventory(string playerId);
    Task<GetShopCallResult> GetShop(string playerId, string shopName);
    Task<GetShopCallResult> GetDailyDealsShop(string playerId, string shopName);
    Task<GetShopCallResult> RefreshDailyDealsShop(string playerId, string shopName, decimal? price = null);
    Task<FinalizeOrderResult> CreateShopOrder(string playerId, OrvaneShopOrder shopOrder);
    Task<GetServerTimeCallResult> GetServerTimeUtc();
    Task<GetShopBundleByIdResponse> GetShopBundleById(string playerId, string bundleId);
    Task<GetShopBundleByIdResponse> GetShopBundleByExternalId(string playerId, string bundleExternalId);
    Task<GetShopDropTableByIdResponse> GetShopDropTableById(string playerId, string dropTableId);
    Task<FetchPlayerMissionsCallResult> FetchPlayerMissions(string playerId);
    Task<GetGcpAccessTokenCallResult> GetGcpAccessToken();

    Task<GetAvailableCarIconsCallResult> GetAvailableCarIcons(string playerId, string carObjectId);
    Task<ValidateRaceCallResult> ValidateRace(string playerId, RaceMode mode, RaceValidationDetails details);
}

public interface IWorkshopMethodExecutor
{
    Task<FetchClubWorkshopCallResult> FetchClubWorkshop(string playerId, string clubId);
    Task<FetchUserWorkshopCallResult> FetchUserWorkshop(string playerId);

    /// <inheritdoc cref="StartCarUpgradeCall"/>
    Task<StartCarUpgradeCallResult> StartCarUpgrade(
        string playerId, string carObjectId, string upgradeId, WorkshopType workshopType, float? seenCost = null);

    /// <inheritdoc cref="StartCarUpgradeCall"/>
    Task<StartCarCustomizeCallResult> StartCarCustomize(
        string playerId, string carObjectId, Customize customization, WorkshopType workshopType, float? seenCost = null);

    /// <inheritdoc cref="StartCarUpgradeCall"/>
    Task<StartCarMaintenanceCallResult> StartCarMaintenance(
        string playerId, string carObjectId, MaintenanceType maintenanceType, WorkshopType workshopType, float? seenCost = null);

    /// <param name="inventoryItemId">The owned instance of the workshop token.</param>
    /// <param name="itemId">The kind of token.</param>
    Task<InstallNftWorkshopCallResult> InstallNftWorkshop(string playerId, string inventoryItemId, string itemId);

    /// <inheritdoc cref="InstallNftWorkshop"/>
    Task<EraseNftWorkshopCallResult> EraseNftWorkshop(string playerId, string inventoryItemId, string workshopOwnerId);

    /// <param name="duration">Seconds.</param>
    Task<EmptyCallResult> SkipTimer(
        string playerId, string carObjectId, DebugTimerType timerType, WorkshopType workshopType, string slotId, DateTime holdUntil, float duration);
}

/// <summary>Clubs are named by their tags.</summary>
public interface IClubMethodExecutor
{
    Task<FetchPlayerClubCallResult> FetchPlayerClub(string playerId);
    Task<FetchClubMembersCallResult> FetchClubMembers(string playerId, string clubId);
    Task<FetchRecommendedClubsCallResult> FetchRecommendedClubs(string playerId);
    Task<SearchClubCallResult> SearchClub(string playerId, string clubName, string clubTag);
    Task<CreateClubCallResult> CreateClub(string playerId, ClubDetails clubDetails);
    Task<UpdateClubCallResult> UpdateClub(string playerId, ClubDetails clubDetails);
    Task<JoinClubCallResult> JoinClub(string playerId, string clubId);
    Task<LeaveClubCallResult> LeaveClub(string playerId);
    Task<KickFromClubCallResult> KickFromClub(string kickedPlayerId, string clubOwnerId);
}
