namespace QVX.UI;

public sealed class ClubEditScreenModel
{
    public string ClubLogo { get; set; } = "";
    public string ClubName { get; set; } = "";
    public string ClubTag { get; set; } = "";
    public string ClubDescription { get; set; } = "";

    /// <summary>The back end is asked: nothing can be changed, and nobody leaves.</summary>
    public bool IsUpdateInProcess { get; set; }
}
