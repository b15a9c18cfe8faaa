namespace QVX.UI;

public sealed class TestDriveResultScreenModel
{
    /// <summary>There is nothing to compare with.</summary>
    public bool IsPreviousStatsEmpty { get; set; }
    public IReadOnlyList<TestDriveStatItemModel> StatItems { get; set; } = [];
}
