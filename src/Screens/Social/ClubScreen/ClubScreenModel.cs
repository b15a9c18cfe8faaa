using QVX.Cloud.Shared.Data.Club;

namespace QVX.UI;

public enum ClubScreenTab
{
    Hall = 0,
    Members = 1,
    Workshop = 2,
}

public sealed class ClubScreenModel
{
    public ClubScreenTab Tab { get; set; }

    /// <summary>Null for who is in no club any more.</summary>
    public ClubDetails? CurrentClubDetails { get; set; }

    public int MembersCount { get; set; }

    /// <summary>The player leads the club.</summary>
    public bool IsOwnerClub { get; set; }
    public ClubHallModel ClubHallModel { get; } = new();
    public ClubMembersModel ClubMembersModel { get; } = new();
    public ClubWorkshopsModel ClubWorkshopsModel { get; } = new();
}
