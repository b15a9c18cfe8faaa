/*
 * Makes up the player's club, its members and chat, and the other clubs that recommendations and
 * searches show. DemoBackEnd wraps these objects in call results. The parts are tied together by
 * ids of the form "demo-0", which owner, members and messages share, and the dates are counted
 * from DemoPlayer.Begin.
 */
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using Server.Remote.Calls;

namespace QVX;

/// <summary>A club with a few people who have something to say.</summary>
internal sealed class DemoClub(DemoPlayer player)
{
    private static readonly string[] Names = ["Ines Park", "Tomas Reyl", "Noor Halabi", "Sam Okoro", "Lia Fontane", "Bo Tallgren"];

    private static readonly string[] Lines =
    [
        "Who is at the strip tonight?",
        "Me. New tyres, old driver.",
        "Wet road from eight on, mind the launch.",
        "Half a length behind Ada yesterday. Half a length!",
        "The workshop has a free bay until midnight.",
    ];

    /// <summary>
    /// OwnerId must be the id of the first of Names, whom Members makes the owner. MembersCount
    /// adds the player to the six names, which gives 7.
    /// </summary>
    public ClubDetails Details { get; } = new()
    {
        Name = "Torque Union", Tag = "TORQ", Description = "We meet at the strip every Friday at eleven.", Icon = "emblem_12_slipstream",
        OwnerId = "demo-0", MembersCount = Names.Length + 1, Level = 7, Tier = 2, Points = 1640, CreatedAt = DemoPlayer.Begin.AddDays(-120),
    };

    public ClubMemberDetails Own { get; } = new(player.Context.PlayerId, ClubRole.Member)
    {
        Name = player.Context.PlayerState.Name, JoinAt = DemoPlayer.Begin.AddDays(-12),
    };

    /// <summary>
    /// Built anew at each read, but with the same Own object at the end. Joining dates are nine
    /// days apart: index 0 joined 120 days before Begin, index 5 75 days before.
    /// </summary>
    public List<ClubMemberDetails> Members =>
    [
        .. Names.Select((name, index) => new ClubMemberDetails($"demo-{index}", index == 0 ? ClubRole.Owner : ClubRole.Member)
        {
            Name = name, JoinAt = DemoPlayer.Begin.AddDays(index * 9 - 120),
        }),
        Own,
    ];

    public List<ClubDetails> Others { get; } =
    [
        Other("Midnight Union", "MIDN", "emblem_03_midnight", 14, 2210, "We sleep when the tyres are cold. So, hardly ever."),
        Other("Strip Royals", "ROYAL", "emblem_02_crown", 18, 1985, "Fast cars, good manners."),
        Other("Loose Nuts", "NUTS", "emblem_07_wheel", 9, 870, "If it rattles, we race it."),
        Other("Last Amber", "AMBER", "emblem_11_start_lights", 11, 1320, "Green is for spectators."),
        Other("Cold Start Crew", "COLD", "emblem_06_piston", 6, 540, "Up at five, at the strip by six."),
    ];

    /// <summary>
    /// Seven minutes apart, from 40 minutes before Begin for the first line to 12 before it for the
    /// fifth. There must not be more Lines than Names, or an id would have no member.
    /// </summary>
    public ChatMessage[] Messages { get; } =
        [.. Lines.Select((line, index) => new ChatMessage($"demo-{index}", DemoPlayer.Begin.AddMinutes(index * 7 - 40), line))];

    /// <summary>
    /// Ids that belong to no member are left out without an error, and null ids give an empty list.
    /// </summary>
    public GetPlayersCacheableDataCallResult GetNames(string[]? ids) => new()
    {
        PlayersData = [.. Members.Where(member => ids?.Contains(member.Id) == true).Select(member => new PlayerCacheableData { Id = member.Id, Name = member.Name })],
    };

    /// <summary>
    /// Level uses integer division: 2210 points give 1 + 8 = 9, and 540 give 1 + 2 = 3.
    /// </summary>
    private static ClubDetails Other(string name, string tag, string icon, int members, int points, string about) => new()
    {
        Name = name, Tag = tag, Icon = icon, MembersCount = members, Points = points, Description = about,
        OwnerId = "demo-owner", Level = 1 + points / 250, Tier = 1, CreatedAt = DemoPlayer.Begin.AddDays(-200),
    };
}
