using QVX.Cloud.Shared.Data.Club;

namespace QVX.UI;

public sealed class ClubMembersModel
{
    /// <summary>In the order of the back end.</summary>
    public IReadOnlyList<ClubMemberDetails> MembersDetails { get; set; } = [];
    public bool IsLoading { get; set; }
}
