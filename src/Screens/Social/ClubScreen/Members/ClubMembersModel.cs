using QVX.Cloud.Shared.Data.Club;

namespace QVX.UI;

public sealed class ClubMembersModel
{
    /// <summary>In the order of the back end.</summary>
    public IReadOnlyList<ClubMemberDetails> MembersDetails { get; set; } = [];

    /// <summary>Whether the members are loading for the first time, or the player is leaving the club.</summary>
    public bool IsBusy { get; set; }
}
