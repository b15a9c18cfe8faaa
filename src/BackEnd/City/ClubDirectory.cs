using QVX.Cloud.Shared.Data.Club;
using QVX.SerializationData.Balance.Impl.Clubs;

namespace QVX.BackEnd;

/// <summary>
/// All clubs at one moment: the city's own, which come from the content, and those that players have founded. Used only while the
/// city's lock is held.
/// </summary>
internal sealed class ClubDirectory(CityFile city, CityContent content, ClubSettingsBalance settings, DateTime now)
{
    private const int MaxDrivers = 6;
    private const int PointsPerVictory = 10;
    private const int PointsPerLevel = 250;
    private const int ClubsPerTier = 5;

    private static readonly TimeSpan JoinInterval = TimeSpan.FromHours(20);

    private readonly int _season = content.Seasons.GetNumber(now);
    private readonly Dictionary<string, int> _points = [];

    public ClubSettingsBalance Settings => settings;

    public IEnumerable<string> Tags => content.Clubs.Select(club => club.Tag).Concat(city.Clubs.Where(club => club.Value.Details is not null).Select(club => club.Key));

    public bool Exists(string? tag) => tag is not null && Tags.Contains(tag);

    /// <summary>Returns the stored data of a club, to change it. Creates it for one of the city's own clubs.</summary>
    public StoredClub Open(string tag)
    {
        if (!city.Clubs.TryGetValue(tag, out var club)) city.Clubs.Add(tag, club = new StoredClub { Season = _season });
        club.Enter(_season);
        return club;
    }

    /// <summary>Returns the tag of a player's club; null for none.</summary>
    public string? FindTagOf(string playerId) => city.FindClubOf(playerId);

    public ClubMemberDetails? FindMembership(string playerId) =>
        FindTagOf(playerId) is { } tag ? city.Clubs[tag].Members.Find(member => member.Id == playerId) : null;

    /// <summary>Returns when a player left a club, if they must still wait before joining another; null otherwise.</summary>
    public DateTime? FindCooldownStart(string playerId) =>
        city.ClubLeavers.TryGetValue(playerId, out var left) && left + settings.JoinTimeout > now ? left : null;

    /// <summary>Whether a club does not take a player yet because it has kicked them. Otherwise they could rejoin at once.</summary>
    public bool Refuses(string tag, string playerId) =>
        city.Clubs.GetValueOrDefault(tag)?.SentAway.TryGetValue(playerId, out var sent) == true && sent + settings.JoinTimeout > now;

    public ClubDetails GetDetails(string tag)
    {
        LetDriversJoin();
        var points = GetPoints(tag);
        var place = 1 + Tags.Count(other => other != tag && (GetPoints(other), string.CompareOrdinal(tag, other)).CompareTo((points, 0)) > 0);
        var members = GetMembers(tag);
        var founded = city.Clubs.GetValueOrDefault(tag)?.Details;
        var own = content.Clubs.FirstOrDefault(club => club.Tag == tag);
        return new ClubDetails
        {
            Name = founded?.Name ?? own!.FullName,
            Tag = tag,
            Description = founded?.Description ?? own!.About,
            Icon = founded?.Icon ?? own!.Emblem,
            OwnerId = founded?.OwnerId ?? own!.Leader,
            CreatedAt = founded?.CreatedAt ?? content.Seasons.GetStart(1),
            UpdatedAt = founded?.UpdatedAt ?? content.Seasons.GetStart(1),
            MembersCount = members.Count,
            Points = points,
            Level = 1 + points / PointsPerLevel,
            Tier = 1 + (place - 1) / ClubsPerTier,
        };
    }

    /// <summary>Returns the owner, then the others in the order in which they joined.</summary>
    public List<ClubMemberDetails> GetMembers(string tag)
    {
        LetDriversJoin();
        var club = city.Clubs.GetValueOrDefault(tag);
        var players = (club?.Members ?? []).Select(member => Copy(member, city.Cards.GetValueOrDefault(member.Id!)?.Name));
        var drivers = (club?.Drivers ?? []).Select(member => Copy(member, content.FindDriver(member.Id)?.FullName));
        return [.. players.Concat(drivers).Concat(GetResidents(tag)).OrderBy(member => member.Role != ClubRole.Owner).ThenBy(member => member.JoinAt)];
    }

    private static ClubMemberDetails Copy(ClubMemberDetails member, string? name) =>
        new(member.Id, member.Role) { Name = name ?? member.Name, JoinAt = member.JoinAt, LeaveAt = member.LeaveAt };

    /// <summary>Returns the AI drivers who are still in their original club.</summary>
    private IEnumerable<ClubMemberDetails> GetResidents(string tag) =>
        content.Clubs.FirstOrDefault(club => club.Tag == tag) is not { } own ? []
        : content.Drivers.Where(driver => driver.Club == own.Name && !IsAway(driver.Name)).Select(driver =>
            new ClubMemberDetails(driver.Name, driver.Name == own.Leader ? ClubRole.Owner : ClubRole.Member)
            {
                Name = driver.FullName,
                JoinAt = content.Seasons.GetStart(1) + content.Seasons.Length * HashRandom.Of(tag, driver.Name),
            });

    private bool IsAway(string driver) => city.Clubs.Values.Any(club => club.Drivers.Exists(member => member.Id == driver));

    private int GetPoints(string tag) => _points.TryGetValue(tag, out var points) ? points : _points[tag] = CalculatePoints(tag);

    private int CalculatePoints(string tag)
    {
        var share = (now - content.Seasons.GetStart(_season)) / content.Seasons.Length;
        var club = city.Clubs.GetValueOrDefault(tag);
        var drivers = GetResidents(tag).Concat(club?.Drivers ?? []).Select(member => content.FindDriver(member.Id)!);
        return drivers.Sum(driver => (int)Math.Floor(400 * driver.Skill * (.5 + HashRandom.Of(tag, _season, driver.Name)) * share))
            + PointsPerVictory * (club?.GetVictories(_season) ?? 0);
    }

    /// <summary>Adds AI drivers to founded clubs, which would otherwise stay empty. Who joins depends on names only, not on when this is called.</summary>
    private void LetDriversJoin()
    {
        var leaders = content.Clubs.Select(club => club.Leader).ToHashSet();
        foreach (var (tag, club) in city.Clubs)
        {
            if (club.Details is not { } details) continue;
            while (club.Drivers.Count + club.Refused.Count is var count and < MaxDrivers
                && details.CreatedAt + JoinInterval * (count + 1) is var time && time <= now)
            {
                var next = content.Drivers.Where(driver => !leaders.Contains(driver.Name) && !IsAway(driver.Name) && !club.Refused.Contains(driver.Name))
                    .MinBy(driver => HashRandom.Of(tag, driver.Name));
                if (next is null || GetMemberCount(club) >= settings.MembersLimit) break;
                club.Drivers.Add(new ClubMemberDetails(next.Name, ClubRole.Member) { JoinAt = time });
            }
        }
    }

    private static int GetMemberCount(StoredClub club) => club.Members.Count + club.Drivers.Count;
}
