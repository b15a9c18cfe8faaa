using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using Server.Remote.Calls;

namespace QVX;

/// <summary>A club with a few members and chat messages.</summary>
internal sealed class DemoClub(DemoPlayer player)
{
    public const string Tag = "TORQ";

    private static readonly string[] Names = ["Ines Park", "Tomas Reyl", "Noor Halabi", "Sam Okoro", "Lia Fontane", "Bo Tallgren"];

    private static readonly string[] Lines =
    [
        "Who is at the strip tonight?",
        "Me. New tyres, old driver.",
        "Wet road from eight on, mind the launch.",
        "Half a length behind Ada yesterday. Half a length!",
        "The workshop has a free bay until midnight.",
    ];

    public ClubDetails Details { get; } = new()
    {
        Name = "Torque Union", Tag = Tag, Description = "We meet at the strip every Friday at eleven.", Icon = "emblem_12_slipstream",
        OwnerId = "demo-0", MembersCount = Names.Length + 1, Level = 7, Tier = 2, Points = 1640, CreatedAt = DemoPlayer.Begin.AddDays(-120),
    };

    public ClubMemberDetails Own { get; } = new(player.Game.PlayerId, ClubRole.Member)
    {
        Name = player.Game.PlayerState.Name, JoinAt = DemoPlayer.Begin.AddDays(-12),
    };

    public List<ClubMemberDetails> Members =>
    [
        .. Names.Select((name, index) => new ClubMemberDetails($"demo-{index}", index == 0 ? ClubRole.Owner : ClubRole.Member)
        {
            Name = name, JoinAt = DemoPlayer.Begin.AddDays(index * 9 - 120),
        }),
        Own,
    ];

    public ChatMessage[] Messages { get; } =
    [
        .. Lines.Select((line, index) => new ChatMessage($"demo-{index}", DemoPlayer.Begin.AddMinutes(index * 7 - 40), line)),
        new(player.Game.PlayerId, DemoPlayer.Begin.AddMinutes(-3), "Then it's mine. And if anyone still has half a length to give away from yesterday, bring it along at ten."),
    ];

    public GetPlayersCacheableDataCallResult GetNames(string[]? ids) => new()
    {
        PlayersData = [.. Members.Where(member => ids?.Contains(member.Id) == true).Select(member => new PlayerCacheableData { Id = member.Id, Name = member.Name })],
    };
}
