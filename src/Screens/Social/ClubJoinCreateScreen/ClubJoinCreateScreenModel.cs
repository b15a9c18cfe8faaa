using QVX.SerializationData.Items;

namespace QVX.UI;

public sealed class ClubJoinCreateScreenModel
{
    /// <summary>The one that was looked at last; else the first.</summary>
    public ClubDetailsModel? SelectedClubDetails { get; set; }
    public IReadOnlyList<ClubDetailsModel> AvailableClubs { get; set; } = [];
    public bool ShowOnlyAvailableClubs { get; set; }
    public bool IsLoading { get; set; }

    /// <summary>What the list is the answer to; empty for those that the back end recommends.</summary>
    public string SearchQuery { get; set; } = "";

    /// <summary>When the player may join a club.</summary>
    public DateTime JoinsAt { get; set; }
    public TimeSpan TimeLeftToJoinClub => JoinsAt - Services.GetTime();

    /// <summary>Of a new club, until its founder takes another.</summary>
    public string DefaultClubLogo { get; set; } = "";
    public ItemAmount CreationCost { get; set; } = ItemAmount.None;
}
