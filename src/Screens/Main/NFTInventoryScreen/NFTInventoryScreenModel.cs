namespace QVX.UI;

public sealed class NFTInventoryScreenModel
{
    public enum Tab { Unknown = 0, Workshops = 1, Sparks = 2 }

    public Tab CurrentTab { get; set; } = Tab.Workshops;
    public NFTInventoryItemModel? SelectedItem { get; set; }

    /// <summary>Of the current tab.</summary>
    public List<NFTInventoryItemModel> Items { get; set; } = [];

    /// <summary>The player's name at the publisher.</summary>
    public string? OrvaneName { get; set; }
    public bool CanManageWorkshops { get; set; }
    public bool IsLoggedIn { get; set; }

    /// <summary>A workshop for the club is being chosen.</summary>
    public bool InstallingWorkshop { get; set; }
}
