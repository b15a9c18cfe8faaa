using QVX.Cloud.Shared.Data;

namespace QVX.UI;

public sealed class TestDriveSettingsPopupModel
{
    public IReadOnlyList<Distance> AvailableDistances { get; } = [Distance.Distance18, Distance.Distance14, Distance.Distance12, Distance.Distance1];
    public Distance Distance { get; set; }
    public bool HasBurnout { get; set; }
    public Surface RaceSurface { get; set; }

    /// <summary>The car waits for its driver when the light is green.</summary>
    public bool IsManualStart { get; set; }
}
