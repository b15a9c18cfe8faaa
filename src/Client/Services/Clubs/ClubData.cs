using Q2X;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Remote;
using QVX.UI;

namespace QVX;

/// <summary>The player's club: his membership, its chat and its workshop. Calls name a club by its tag.</summary>
public sealed partial class ClubData
{
    /// <summary>Places for workshop tokens that the screens show; those that a club does not have are locked.</summary>
    public const int MaxWorkshopSlots = 10;

    private readonly ClubWorkshopService _workshop;
    private readonly PlayerLoad _load, _loadInside;

    public ClubData()
    {
        _workshop = new(this);
        ClubChatService = new(this);
        _load = new(Read, () => Enter(null, null));
        _loadInside = new(ReadInside, _workshop.Forget);
        Services.User.OnInitialized += OnUserUpdated;
        Services.User.ServerEvent += OnServerEvent;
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
    public static int MaxMembers => Services.User.GameContext?.GameBalance.ClubSettings?.MembersLimit ?? 0;

    public static bool IsUnlocked => Services.User.GameContext is { } player
        && (player.GameBalance.ClubSettings?.UnlockRequired is not { } unlock || string.IsNullOrWhiteSpace(unlock) || player.GrantedUnlocks.Contains(unlock));

    private static IClubMethodExecutor Calls => Services.Server.MethodExecutor;
    private static string PlayerId => Services.User.Game.PlayerId;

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

    /// <summary>Nothing for a player without a club: he may have been sent away a moment ago.</summary>
    public async Task UpdateCurrentClubWorkshop()
    {
        if (CurrentClubDetails is { Tag: var tag }) (await _workshop.Read(tag))();
    }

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
        await CacheMembersData(tag);
        return await _workshop.Read(tag);
    }

    private async Task CacheMembersData(string tag)
    {
        var members = await GetClubMembers(tag);
        await Services.PlayersData.CachePlayersData([.. members.Select(member => member.Id!)]);
    }

    private void Enter(ClubDetails? club, ClubMemberDetails? member)
    {
        if (club?.Tag != CurrentClubDetails?.Tag) _loadInside.Reset();
        (CurrentClubDetails, CurrentMemberDetails) = (club, member);
        if (club is not null) _loadInside.Request(PlayerId);
        Screens.ReportChange();
    }

    private void OnUserUpdated() => _load.Request(PlayerId);

    private void OnServerEvent(IAggregateEvent evt)
    {
        if (evt is KickedFromClubEvent) HandlePlayerKickedFromClub();
    }

    private void HandlePlayerKickedFromClub()
    {
        Enter(null, null);
        OnKickedFromClub?.Invoke();
        _load.Request(PlayerId);
    }
}

public static partial class Services
{
    public static ClubData Club => GetOrTwin<ClubData, ClubData>();
}
