using QVX;
using QVX.Cloud.Shared.Data.Club;
using Vantra;

namespace Game.Debug.Clubs;

public sealed class DebugClubsWindow : DebugMenuTab
{
    public override string Title => "Club";

    public override IEnumerable<Line> Lines => Services.Club is { CurrentClubDetails: { } club } own
        ?
        [
            new("Club", $"{club.Name} [{club.Tag}]", "Reload", static () => Services.Club.InitForUser(Services.User.Id!).Forget()),
            new("Role", (own.CurrentMemberDetails?.Role ?? ClubRole.None).ToString()),
            new("Members", $"{club.MembersCount} of {ClubData.MaxMembers}"),
            new("Level", $"{club.Level}, tier {club.Tier}, {club.Points} points"),
        ]
        : [new("Club", ClubData.IsUnlocked ? "none" : "not open yet")];
}
