using QVX.Cloud.Shared.Data.Club;

namespace QVX.UI;

/// <summary>A club in the list.</summary>
public sealed record ClubDetailsModel(ClubDetails ClubDetails, string OwnerName);
