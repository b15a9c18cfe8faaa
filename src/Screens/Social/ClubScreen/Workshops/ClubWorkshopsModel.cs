namespace QVX.UI;

public sealed class ClubWorkshopsModel
{
    /// <summary>Places with a workshop, and all that the club has.</summary>
    public int UsedSlots { get; set; }
    public int CountSlots { get; set; }

    /// <summary>The club's places, those with a workshop first, and behind them those that it does not have yet.</summary>
    public IReadOnlyList<ClubNftWorkshop> Items { get; set; } = [];

    /// <summary>Whether the places are still unknown, as they are for a moment after joining a club.</summary>
    public bool IsLoading { get; set; }

    /// <summary>Whether a workshop is being installed or taken out.</summary>
    public bool IsBusy { get; set; }
}
