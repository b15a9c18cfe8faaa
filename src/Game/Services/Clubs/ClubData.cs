using Q2X;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Logger;
using QVX.Cloud.Shared.Remote;
using QVX.UI;

namespace QVX;

/// <summary>The player's club: his membership, its chat and its workshop. Calls name a club by its tag.</summary>
public sealed class ClubData
{
    /// <summary>Places for workshop tokens that the screens show; those that a club does not have yet are locked.</summary>
    public const int MaxWorkshopSlots = 10;

    private readonly ClubWorkshopService _workshop;
    private readonly PlayerLoad _load, _loadInside;

    public ClubData()
    {
        _workshop = new(this);
        ClubChatService = new(this);
        _load = new(Read, () => Enter(null, null));
        _loadInside = new(ReadInside, _workshop.Forget);
        Services.Session.Initialized += () => _load.Request(PlayerId);
        Services.Session.ServerEvent += OnServerEvent;
    }

    /// <summary>With the new club's name.</summary>
    public event Action<string>? OnCreateClub;

    /// <summary>With the club's tag.</summary>
    public event Action<string>? OnJoinClub, OnLeaveClub;

    public event Action? OnKickedFromClub;

    /// <summary>Null for a player without a club.</summary>
    public ClubDetails? CurrentClubDetails { get; private set; }

    /// <summary>Also after leaving: it says when.</summary>
    public ClubMemberDetails? CurrentMemberDetails { get; private set; }

    public ClubChatService ClubChatService { get; }
    public IWorkshopService ClubWorkshopService => _workshop;

    public bool Exist => CurrentClubDetails is not null;
    public static int MaxMembers => Services.Player.Context?.GameBalance.ClubSettings?.MembersLimit ?? 0;

    public static bool IsUnlocked => Services.Player.Context is { } player
        && (player.GameBalance.ClubSettings?.UnlockRequired is not { } unlock || string.IsNullOrWhiteSpace(unlock) || player.GrantedUnlocks.Contains(unlock));

    private static IClubMethodExecutor Calls => Services.Server.MethodExecutor;
    private static string PlayerId => Services.Player.Context!.PlayerId;

    /// <summary>Completes when it is known whether there is a club, and its workshop was loaded.</summary>
    public async Task AwaitInit()
    {
        await _load.AwaitInit();
        if (Exist) await _loadInside.AwaitInit();
    }

    /// <summary>Reads the club anew.</summary>
    public Task InitForUser(string playerId)
    {
        _load.Request(playerId);
        return AwaitInit();
    }

    public Task FetchClubWorkshop(string clubTag) => _workshop.FetchClubWorkshop(clubTag);

    /// <summary>Only for a player with a club.</summary>
    public Task UpdateCurrentClubWorkshop() => FetchClubWorkshop(CurrentClubDetails!.Tag);

    /// <returns>Null when the club stays as it was.</returns>
    public async Task<ClubDetails?> Update(string name, string description, string icon)
    {
        if (CurrentClubDetails is not { } club) return null;
        Log.Debug($"Updating club {club.Tag}");
        var answer = await Calls.UpdateClub(PlayerId, new() { Name = name, Tag = club.Tag, Description = description, Icon = icon });
        Log.Debug(answer.ClubDetails is { } updated ? $"Updated club {updated.Tag}" : "Update club failed");
        if (answer.ClubDetails is not null) CurrentClubDetails = answer.ClubDetails;
        return answer.ClubDetails;
    }

    public async Task<List<ClubMemberDetails>> GetClubMembers(string clubId) => (await Calls.FetchClubMembers(PlayerId, clubId)).Members ?? [];

    /// <returns>False when the player is no member; he may try again.</returns>
    public async Task<bool> JoinClub(string clubId)
    {
        if (Exist || !await TryJoinChat(clubId)) return false;
        var joined = await Calls.JoinClub(PlayerId, clubId).TryExecute();
        if (joined.Result?.ClubDetails is not { } club)
        {
            Log.Debug($"Join club {clubId} failed");
            await LeaveChat(clubId);
            return false;
        }
        Enter(club, joined.Result.ClubMemberDetails);
        OnJoinClub?.Invoke(club.Tag);
        return true;
    }

    /// <summary>Only for the club's owner.</summary>
    public async Task<bool> KickFromClub(string kickedPlayerId) =>
        CurrentMemberDetails is { Role: ClubRole.Owner } && (await Calls.KickFromClub(kickedPlayerId, clubOwnerId: PlayerId)).Success;

    public async Task<bool> LeaveClub()
    {
        if (CurrentClubDetails is not { Tag: var tag }) return false;
        await ClubChatService.LeaveChat();
        var left = await Calls.LeaveClub(PlayerId).TryExecute();
        if (left.Result is not { Success: true })
        {
            Log.Debug("Leave club failed");
            await TryJoinChat(tag);
            return false;
        }
        OnLeaveClub?.Invoke(tag);
        Enter(null, left.Result.ClubMemberDetails);
        return true;
    }

    /// <returns>Null when there is no new club.</returns>
    public async Task<ClubDetails?> CreateClub(string name, string tag, string description, string icon)
    {
        if (!await TryJoinChat(tag)) return null;
        var created = await Calls.CreateClub(PlayerId, new() { Name = name, Tag = tag, Description = description, Icon = icon }).TryExecute();
        if (created.Result?.ClubDetails is not { } club)
        {
            Log.Debug("Create club failed");
            await LeaveChat(tag);
            return null;
        }
        Enter(club, created.Result.ClubMemberDetails);
        Log.Debug($"Created club {club.Name}");
        OnCreateClub?.Invoke(club.Name);
        return club;
    }

    /// <summary>Those with the text in their tag first, then those with it in their name.</summary>
    public async Task<List<ClubDetails>> Search(string request)
    {
        var byName = Calls.SearchClub(PlayerId, request, null!);
        var byTag = Calls.SearchClub(PlayerId, null!, request);
        await Task.WhenAll(byName, byTag);
        return [.. (byTag.Result.ClubDetails ?? []).Concat(byName.Result.ClubDetails ?? []).DistinctBy(club => club.Tag)];
    }

    public async Task<List<ClubDetails>> GetRecommendedClubs() => (await Calls.FetchRecommendedClubs(PlayerId)).ClubDetails ?? [];

    private async Task<Action> Read(string playerId)
    {
        Log.Debug($"Loading club for player {playerId}");
        var answer = await Calls.FetchPlayerClub(playerId);
        Log.Debug($"Loaded players club {answer.ClubDetails?.Tag ?? "(none)"}");
        return () =>
        {
            Enter(answer.ClubDetails, answer.ClubMemberDetails);
            ClubChatService.LoadMessages();
        };
    }

    /// <summary>The members' names, which chat and lists show, and the workshop.</summary>
    private async Task<Action> ReadInside(string playerId)
    {
        if (CurrentClubDetails is not { Tag: var tag }) return () => { };
        var members = await GetClubMembers(tag);
        await Services.PlayersData.CachePlayersData([.. members.Select(member => member.Id!)]);
        var take = await _workshop.Read(tag);
        return () =>
        {
            if (CurrentClubDetails?.Tag == tag) take();
        };
    }

    private void Enter(ClubDetails? club, ClubMemberDetails? member)
    {
        if (club?.Tag != CurrentClubDetails?.Tag) _loadInside.Reset();
        (CurrentClubDetails, CurrentMemberDetails) = (club, member);
        if (club is not null) _loadInside.Request(PlayerId);
        Screens.ReportChange();
    }

    private void OnServerEvent(IAggregateEvent evt)
    {
        if (evt is not KickedFromClubEvent) return;
        Enter(null, null);
        OnKickedFromClub?.Invoke();
        _load.Request(PlayerId);
    }

    private async Task<bool> TryJoinChat(string tag)
    {
        var joined = await ClubChatService.JoinChat(tag).TryExecute();
        if (!joined.IsSuccess) Log.Debug(joined.Exception!.Message);
        return joined.IsSuccess;
    }

    /// <summary>A room without its club: its messages name no room, and would turn up in the next club's chat.</summary>
    private static Task LeaveChat(string tag) => Services.Server.MethodExecutor.LeaveChat(PlayerId, tag).TryExecute();
}

public static partial class Services
{
    public static ClubData Club => GetOrTwin<ClubData, ClubData>();
}
