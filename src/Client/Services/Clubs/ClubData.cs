using Q2X;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Remote;
using QVX.UI;

namespace QVX;

/// <summary>
/// The player's club: membership, chat and workshop. Calls identify a club by its tag.
/// <para>
/// The membership is unknown until <see cref="IsKnown"/>. It ends when the player leaves, who then has to wait before joining another
/// club, or without a cooldown when they are removed or the leader closes the club. No event tells what other members do, apart from
/// their messages, so screens reload the details, the members and the workshop when they are opened.
/// </para>
/// </summary>
public sealed partial class ClubData
{
    /// <summary>Number of slots for workshop tokens that the screens show; those that a club does not have are locked.</summary>
    public const int MaxWorkshopSlots = 10;

    private readonly ClubWorkshopService _workshop;
    private readonly PlayerDataLoader _load, _loadDetails;

    public ClubData()
    {
        _workshop = new(this);
        ClubChatService = new(this);
        _load = new(Read, () => SetClub(null, null));
        _loadDetails = new(ReadDetails, _workshop.Forget);
        Services.User.OnInitialized += OnUserUpdated;
        Services.User.ServerEvent += OnServerEvent;
    }

    /// <summary>Argument: the new club's name.</summary>
    public event Action<string>? OnCreateClub;

    /// <summary>Argument: the club's tag.</summary>
    public event Action<string>? OnJoinClub, OnLeaveClub;

    /// <summary>Raised when the player is removed, or the leader closes the club.</summary>
    public event Action? OnKickedFromClub;

    /// <summary>Null for a player without a club.</summary>
    public ClubDetails? CurrentClubDetails { get; private set; }

    /// <summary>Kept after leaving, since it contains the time of leaving.</summary>
    public ClubMemberDetails? CurrentMemberDetails { get; private set; }

    public ClubChatService ClubChatService { get; }
    public IWorkshopService ClubWorkshopService => _workshop;

    public bool Exist => CurrentClubDetails is not null;

    /// <summary>Whether the back end has answered if the player has a club.</summary>
    public bool IsKnown => _load.IsDone;

    public static int MaxMembers => Services.User.GameContext?.GameBalance.ClubSettings?.MembersLimit ?? 0;

    public static bool IsUnlocked => Services.User.GameContext is { } player
        && (player.GameBalance.ClubSettings?.UnlockRequired is not { } unlock || string.IsNullOrWhiteSpace(unlock) || player.GrantedUnlocks.Contains(unlock));

    private static IClubMethodExecutor Calls => Services.Server.MethodExecutor;
    private static string PlayerId => Services.User.Game.PlayerId;

    /// <summary>Completes when <see cref="IsKnown"/> is true. Fails when the request fails, which is then repeated.</summary>
    public Task AwaitMembership() => _load.AwaitInit();

    /// <summary>Completes when the club has been loaded, including its workshop if there is a club.</summary>
    public async Task AwaitInit()
    {
        await AwaitMembership();
        if (Exist) await _loadDetails.AwaitInit();
    }

    /// <summary>Reloads the club.</summary>
    public Task InitForUser(string playerId)
    {
        _load.Request(playerId);
        return AwaitInit();
    }

    /// <summary>Reloads the club's details, which change with the races of all its members. Does nothing without a club.</summary>
    public async Task UpdateCurrentClubDetails()
    {
        if (!Exist) return;
        var club = (await Calls.FetchPlayerClub(PlayerId)).ClubDetails;
        if (club is not null && club.Tag == CurrentClubDetails?.Tag) CurrentClubDetails = club;
    }

    /// <summary>Reloads the workshop. Does nothing without a club: the player may have been removed a moment ago.</summary>
    public async Task UpdateCurrentClubWorkshop()
    {
        if (CurrentClubDetails is { Tag: var tag }) (await _workshop.Read(tag))();
    }

    /// <summary>Reloads the workshop and the members in the background, until it succeeds.</summary>
    internal void RequestDetails()
    {
        if (Exist) _loadDetails.Request(PlayerId);
    }

    private async Task<Action> Read(string playerId)
    {
        Log.Debug($"Loading club for player {playerId}");
        var answer = await Calls.FetchPlayerClub(playerId);
        Log.Debug($"Loaded players club {answer.ClubDetails?.Tag ?? "(none)"}");
        return () =>
        {
            var isRemoved = Exist && answer is { ClubDetails: null, ClubMemberDetails: null }; // players who leave have a cooldown
            SetClub(answer.ClubDetails, answer.ClubMemberDetails);
            ClubChatService.LoadMessages();
            if (isRemoved) OnKickedFromClub?.Invoke();
        };
    }

    /// <summary>Loads the workshop and the members' names, which the chat and lists show.</summary>
    private async Task<Action> ReadDetails(string playerId)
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

    private void SetClub(ClubDetails? club, ClubMemberDetails? member)
    {
        if (club?.Tag != CurrentClubDetails?.Tag) _loadDetails.Reset();
        (CurrentClubDetails, CurrentMemberDetails) = (club, member);
        if (club is not null) _loadDetails.Request(PlayerId);
        Screens.ReportChange();
    }

    private void OnUserUpdated() => _load.Request(PlayerId);

    private void OnServerEvent(IAggregateEvent evt)
    {
        if (evt is KickedFromClubEvent) HandlePlayerKickedFromClub();
    }

    /// <summary>Only reloads the membership. The event may be late: the player may already know, and have joined another club.</summary>
    private void HandlePlayerKickedFromClub() => _load.Request(PlayerId);
}

public static partial class Services
{
    public static ClubData Club => GetOrCreate<ClubData, ClubData>();
}
