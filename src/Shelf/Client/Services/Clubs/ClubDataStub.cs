using QVX.Cloud.Shared.Data.Club;
using Vantra;

namespace QVX;

/// <summary>
/// A stand-in for <see cref="ClubData"/> with made-up clubs and no back end, for developing screens about clubs.
/// Each answer takes a second, to simulate the network.
/// </summary>
public sealed class ClubDataStub
{
    private const float DelaySeconds = 1;

    private readonly Dictionary<string, List<ClubMemberDetails>> _membersByClubs = new()
    {
        ["club_tag_1"] = [new("club_1_owner", ClubRole.Owner)],
        ["club_tag_2"] = [new("club_2_owner", ClubRole.Owner)],
        ["club_tag_3"] = [new("club_3_owner", ClubRole.Owner)],
        ["search_club_tag_1"] = [new("search_club_1_owner", ClubRole.Owner)],
        ["search_club_tag_2"] = [new("search_club_2_owner", ClubRole.Owner)],
        ["current_club_tag"] = [new("my_current_club_owner", ClubRole.Owner), new("member_1", ClubRole.Member), new("member_2", ClubRole.Member)],
    };

    private readonly List<ClubDetails> _recommendedClubs =
    [
        Club("Club 1", "club_tag_1", "First club description", "club_1_owner", 4, 100, 11),
        Club("Club 2", "club_tag_2", "Second club description", "club_2_owner", 3, 200, 22),
        Club("Club 3", "club_tag_3", "Third club description", "club_3_owner", 50, 400, 33),
        Club("Club 4", "club_tag_4", "Fourth club description", "club_4_owner", 2, 500, 44),
    ];

    private readonly List<ClubDetails> _searchResultClubs =
    [
        Club("Search Club 1", "search_club_tag_1", "Search club 1", "search_club_1_owner", 4, 100, 11),
        Club("Search Club 2", "search_club_tag_2", "Search club 2", "search_club_2_owner", 3, 200, 22),
    ];

    public ClubDetails? CurrentClubDetails { get; set; } = Club("Current Club", "current_club_tag", "Current club", "my_current_club_owner", 3, 20, 1);
    public ClubMemberDetails? CurrentMemberDetails { get; set; } = new("my_current_club_owner", ClubRole.Owner);

    public Task<List<ClubMemberDetails>> GetClubMembers(string clubId) => Answer(() => _membersByClubs[clubId]);
    public Task<List<ClubDetails>> GetRecommendedClubs() => Answer(() => _recommendedClubs);

    /// <param name="request">Ignored: the result is always the same.</param>
    public Task<List<ClubDetails>> Search(string request) => Answer(() => _searchResultClubs);

    /// <returns>Null in about half of the calls, to test error handling.</returns>
    public Task<ClubDetails?> CreateClub(string name, string tag, string description, string icon) => Answer(() =>
    {
        if (VisualRandom.Shared.Next() <= .5f) return null;
        var club = Club(name, tag, description, "club_owner", members: 1, points: 0, tier: 1);
        (club.Icon, club.CreatedAt) = (icon, DateTime.Now);
        return club;
    });

    private static async Task<T> Answer<T>(Func<T> answer)
    {
        await Wait.Seconds(DelaySeconds);
        return answer();
    }

    private static ClubDetails Club(string name, string tag, string description, string owner, int members, int points, int tier) => new()
    {
        Name = name, Tag = tag, Description = description, Icon = "ClubIcon_001", OwnerId = owner, MembersCount = members, Level = 1, Points = points, Tier = tier,
    };
}
