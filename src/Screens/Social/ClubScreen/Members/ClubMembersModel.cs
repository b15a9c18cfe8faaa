using QVX.Cloud.Shared.Data.Club;

namespace QVX.UI;

public sealed class ClubMembersModel
{
    /// <summary>As the back end sorts them.</summary>
    public IReadOnlyList<ClubMemberDetails> MembersDetails { get; set; } = [];
    public bool IsLoading { get; set; }
}
